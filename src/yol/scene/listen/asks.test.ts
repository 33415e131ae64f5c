import { expect, test } from 'vitest'
import { type Ask, askAnswerOf, isAskAnswerRight } from './asks'

test.each<[Ask, number[], number | undefined, number | undefined]>([
  ['home', [3, 5, 8], undefined, 0],
  ['home', [1, 3, 0], undefined, 1],
  ['home', [1, 3], 0, 0],
  ['qa', [5, 3, 1], undefined, 1],
  ['updown', [1, 8], undefined, 0],
  ['updown', [5, 3], undefined, 1],
  ['updown', [3, 5, 3], undefined, undefined],
  ['stepleap', [1, 2, 3], undefined, 0],
  ['stepleap', [1, 0, 4], undefined, 1],
  ['choice', [1, 2], undefined, undefined],
  ['choice', [1, 2], 2, 2],
  ['home', [0], undefined, undefined],
])('%s after %j, told %s: %s', (ask, melody, told, right) => {
  expect(askAnswerOf(ask, melody, told)).toBe(right)
  expect(isAskAnswerRight(ask, melody, told, 0)).toBe(right === undefined || right === 0)
})
