import { expect, test } from 'vitest'
import {
  followDictationRounds,
  followRoundsGoal,
  parsePercent,
  percentFeedback,
  scoreFeedback,
} from './scores'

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

test.each([
  [5, '11011', 'reached'],
  [5, '100110', 'below'],
  [5, '10011011', 'reached'],
  [3, '1011', undefined],
  [3, '10111', 'reached'],
  [1, '0', 'below'],
])('%i rounds answered %s: %s', (rounds, answers, outcome) => {
  const follow = followRoundsGoal(rounds)
  let correct = 0
  const outcomes = [...answers].map((answer, index) => {
    correct += Number(answer)
    return follow({ correct, total: index + 1 })
  })
  expect(outcomes.at(-1)).toBe(outcome)
  expect(outcomes.filter((each) => each === 'reached')).toHaveLength(Number(outcome === 'reached'))
  expect(follow({ correct, total: answers.length + 1 })).toBe(
    outcome === 'reached' ? undefined : 'below',
  )
})

test('only good dictations count, each one once', () => {
  const follow = followDictationRounds({ rounds: 3, minPercent: 70 })
  const seen = ['%80', '%80', undefined, '%60', undefined, '%90', undefined, '%', undefined, '%70']
  expect(seen.map(follow)).toEqual([...Array(9).fill(false), true])
  expect([undefined, '%100'].map(follow)).toEqual([false, false])
  expect(followDictationRounds({ rounds: 1 })('%60')).toBe(true)
})
