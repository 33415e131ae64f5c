/*
 * Shows that play is refused beside levels and that this finding numbers the levels from 0.
 */
import { testRules } from './testRules'

const satir = [1, 2, 3, 4, 5]

testRules(
  [
    [
      { kind: 'sightread', levels: [{ tune: [1, 2] }, { tune: [1, { d: 6, len: 2 }] }] },
      [
        'sightread adımında play olmaz (ezgiler levels içindedir)',
        'sightread levels[1] notası basamakta yok',
      ],
      [1],
    ],
  ],
  satir,
)
