import { expect, test } from 'vitest'
import { followDictationRounds, followRoundsGoal } from './scores'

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
