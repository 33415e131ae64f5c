/*
 * Feeds limp a play, groupings that total 6 and 12, and one whose long group comes first.
 */
import { testRules, testWay } from './testRules'

testRules([
  [{ kind: 'limp' }, ['limp adımında play olmaz'], [1]],
  [
    { kind: 'limp', levels: [{ grouping: [2, 2, 2] }, {}, { grouping: [3, 3, 3, 3] }] },
    ['limp grouping toplamı 7-11 olmalı', 'limp grouping toplamı 7-11 olmalı'],
  ],
])

testWay([[{ kind: 'limp', grouping: [3, 2, 2] }, 'uzun grup sonda durmalı']])
