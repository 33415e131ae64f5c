import { seededRandom } from '@tuvo/lessons'
import { expect, test } from 'vitest'
import { type DuetConfig, judgeDuetAnswer, makeDuetQuestions } from './rules'

const config: DuetConfig = { kind: 'duet', degrees: [1, 3, 5], rounds: 4 }

test('a question moves on with every stone, and stays away from home at its end', () => {
  for (let seed = 0; seed < 40; seed++) {
    const questions = makeDuetQuestions(config, seededRandom(seed))
    expect(new Set(questions.map(String)).size).toBe(4)
    for (const question of questions) {
      expect(question).toHaveLength(3)
      expect(question[2]).not.toBe(1)
      expect(question.some((degree, index) => degree === question[index + 1])).toBe(false)
    }
  }
})

test.each([
  [0, [5, 3], 'open'],
  [0, [5, 3, 1], 'ok'],
  [0, [5, 3, 5], 'notHome'],
  [1, [3, 1], 'ok'],
  [1, [3, 5, 3], 'open'],
  [1, [3, 5, 3, 5], 'notHome'],
])('with tolerance %i the answer %j is %s', (tolerance, answer, verdict) => {
  const rules = { ...config, tolerance: tolerance as 0 | 1 }
  expect(judgeDuetAnswer([3, 5, 3], answer, rules)).toBe(verdict)
})
