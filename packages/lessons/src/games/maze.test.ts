/*
 * A note with a written length of 1 must equal the bare degree.
 */
import { testRules } from './testRules'

testRules([
  [
    { kind: 'maze', forks: [{ target: [1, 2], distractors: [[{ d: 1, len: 1 }, 2]] }] },
    ['maze çatalında iki dal aynı fikri taşıyor'],
  ],
])
