import { expect, test } from 'vitest'
import { parsePercent, percentFeedback, scoreFeedback } from './feedback'

test('an answer shows as good or as one to try again', () => {
  expect(['Skor: 85%', '1234', '', undefined].map(parsePercent)).toEqual([
    85,
    123,
    undefined,
    undefined,
  ])
  expect([79, 80].map(percentFeedback)).toEqual(['retry', 'good'])
  const before = { correct: 2, total: 3 }
  expect(scoreFeedback(before, { correct: 2, total: 4 })).toBe('retry')
  expect(scoreFeedback(before, { correct: 3, total: 4 })).toBe('good')
  expect(scoreFeedback(before, { correct: 3, total: 3 })).toBeUndefined()
})
