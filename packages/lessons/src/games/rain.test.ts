/*
 * Checks that a 0 in the play doesn't count towards the four notes.
 */
import { testRules } from './testRules'

testRules([
  [{ kind: 'rain' }, [], [1, 3, 5, 3]],
  [{ kind: 'rain' }, ['rain için en az 4 çalan notalı play gerekir'], [1, 3, 0, 5]],
])
