/*
 * Tests the rules of the three canon tasks, then whether a canon to be written can be won at all.
 */
import { testRules, testWay } from './testRules'

const hear = { kind: 'canon', task: 'hear', ask: 'late', offset: 1, other: 2 }
const fit = { kind: 'canon', task: 'fit', offsets: [1, 2], ok: [1] }
const make = { kind: 'canon', task: 'make', write: 4, degrees: [1, 3, 5], offset: 2 }
const tune = [1, 3, 5, 3]

testRules([
  [hear, [], tune],
  [{ ...hear, other: 4 }, ['canon other nota sayısından küçük olmalı'], tune],
  [fit, [], tune],
  [{ ...fit, ok: [1, 2] }, ['canon fit: en az bir seçenek yanlış olmalı'], tune],
  [make, []],
  [
    { ...make, write: undefined },
    [
      'canon make için write, degrees ve offset gerekir',
      'canon make adımında play, ask, other, offsets, ok olmaz',
    ],
    [1, 0, 9],
  ],
])

// Degrees 1 and 3 lie two apart and work; 1 and 7 lie six apart, a distance avoided by default.
testWay([[{ ...make, degrees: [1, 3] }], [{ ...make, degrees: [1, 7] }, 'kazanılamaz']])
