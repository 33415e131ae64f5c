/*
 * Checks that a negative length is no note and that a length of 0 is refused.
 */
import { testRules } from './testRules'

const kutu = [1, 3, 5]

testRules(
  [
    [{ kind: 'rhythm', pattern: [2, -2] }, ['rhythm en az iki nota içermeli']],
    [{ kind: 'rhythm', pattern: [2, 0, 2] }, ['uzunluk 0 olamaz']],
  ],
  kutu,
)
