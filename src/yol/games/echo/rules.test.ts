import { seededRandom } from '@tuvo/lessons'
import { expect, test } from 'vitest'
import { buildEchoSequence, type EchoConfig, echoRoundSequence, judgeEchoTap } from './rules'

const firstWeek: EchoConfig = { kind: 'echo', degrees: [1, 3, 5], rounds: 6, endOn: 1 }

test('every round is one stone longer and ends at home', () => {
  const sequence = buildEchoSequence(firstWeek, seededRandom(7))
  const rounds = [0, 1, 5].map((round) => echoRoundSequence(sequence, firstWeek, round))
  expect(rounds.map((round) => round.length)).toEqual([2, 3, 7])
  for (const round of rounds) {
    expect(round[round.length - 1]).toBe(1)
    expect(round.slice(0, -1)).not.toContain(1)
  }
  expect(rounds[2].slice(0, 2)).toEqual(rounds[1].slice(0, 2))
})

test('no stone follows itself where there is a choice', () => {
  const config: EchoConfig = { kind: 'echo', degrees: [1, 2, 3], rounds: 8, start: 4 }
  for (let seed = 0; seed < 50; seed++) {
    const sequence = buildEchoSequence(config, seededRandom(seed))
    expect(sequence).toHaveLength(11)
    expect(sequence.some((degree, i) => degree === sequence[i + 1])).toBe(false)
  }
})

test('the lower and the upper home are told apart', () => {
  expect(judgeEchoTap([3, 1], 1, 8)).toBe('wrong')
  expect(judgeEchoTap([3, 1], 0, 3)).toBe('ok')
  expect(judgeEchoTap([3, 1], 1, 1)).toBe('done')
})
