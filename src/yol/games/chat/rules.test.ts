import { chatTurns } from '@tuvo/lessons'
import { expect, test } from 'vitest'
import { chatDialogue, chatFailReason, judgeBubbles } from './rules'

test.each([
  [[1, 3, 1], [1, 3, 5], false, ['end', 'end'], 'question'],
  [[1, 3, 5], [5, 3, 5], false, [undefined, 'end'], 'answer'],
  [[1, 3, 5], [1, 3, 1], false, [undefined, undefined], undefined],
  [[2, 4, 3], [5, 6, 8], true, [undefined, 'echo'], 'echo'],
  [[2, 4, 3], [2, 4, 1], true, [undefined, undefined], undefined],
])('%j asks, %j answers (echoing: %j)', (question, answer, echoStart, verdicts, reason) => {
  const found = judgeBubbles([question, answer], 1, [0, 1], echoStart)
  expect(found).toEqual(verdicts)
  expect(chatFailReason(chatTurns(1), found)).toBe(reason)
})

test('each answer is held against the question just before it', () => {
  const cards = [
    [1, 2, 5],
    [1, 2, 1],
    [3, 4, 5],
    [1, 2, 8],
  ]
  expect(judgeBubbles(cards, 2, [0, 1, 2, 3], true)).toEqual([
    undefined,
    undefined,
    undefined,
    'echo',
  ])
})

test('the answer begins after a breath', () => {
  const talk = chatDialogue(
    [
      [1, 3, 1],
      [1, 3, 5],
    ],
    [1, 0],
  )
  expect(talk.map(({ tag }) => tag)).toEqual([0, 0, 0, 1, 1, 1])
  expect(talk[3].at).toBeCloseTo(3 * 0.45 + 0.6)
})
