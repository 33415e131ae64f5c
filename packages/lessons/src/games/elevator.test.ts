/*
 * The repeat in the third round goes unreported, because the check stops at the second, which has
 * no routes.
 */
import { testRules } from './testRules'

testRules([
  [
    { kind: 'elevator', levels: [{ routes: [[3, 3, 5], [8]] }, {}, { routes: [[1, 1]] }] },
    ['elevator yolunda aynı kat art arda', 'elevator her tur için routes gerekir'],
  ],
])
