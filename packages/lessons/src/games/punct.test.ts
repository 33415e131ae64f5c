/*
 * Tests the punct level rules through testRules and the marks through punctMark, both with commas
 * on and off.
 */
import { expect, it } from 'vitest'
import { punctMark, punctTopDegree } from './punct'
import { testRules } from './testRules'

const question = [1, 3, 5]
const echo = [1, 3, 1]

testRules([
  [{ kind: 'punct', tunes: [question, echo] }, []],
  [
    { kind: 'punct', tunes: [question, [5, 3]] },
    ['punct tur 1: ezgiler en az iki farklı işaret istemeli'],
  ],
  [{ kind: 'punct', comma: true, tunes: [question, [5, 3]] }, []],
])

it('marks a tune by where it ends', () => {
  const tunes = [
    [1, 2, 5],
    [3, 4, 3],
    [5, 8],
  ]
  // The 8 is left out, so the top is 5; the tune ending on 3 is neither home nor at the top.
  const top = punctTopDegree(tunes)
  expect(tunes.map((tune) => punctMark(tune, top, true))).toEqual(['question', 'comma', 'stop'])
  expect(tunes.map((tune) => punctMark(tune, top, false))).toEqual(['question', 'question', 'stop'])
})
