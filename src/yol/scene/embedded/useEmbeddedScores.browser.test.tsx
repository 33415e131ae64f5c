import type { PackStep } from '@tuvo/lessons'
import { useRef } from 'react'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { useEmbeddedScores } from './useEmbeddedScores'

interface PageProps {
  step: PackStep
  score?: [correct: number, total: number]
  percent?: number
  log: string[]
}

function Page({ step, score: [correct, total] = [0, 0], percent, log }: PageProps) {
  const block = useRef<HTMLDivElement>(null)
  useEmbeddedScores(block, step, {
    onAnswer: (kind) => log.push(kind),
    onReached: () => log.push('reached'),
    onBelow: () => log.push('below'),
  })
  return (
    <div ref={block}>
      <p data-testid="game-score" data-correct={correct} data-total={total} />
      {percent !== undefined && <p data-testid="dictation-percent">%{percent}</p>}
    </div>
  )
}

test('an answer in the home game is judged before the goal', async () => {
  const log: string[] = []
  const step: PackStep = { kind: 'home_game', rounds: 2 }
  const { rerender } = await render(<Page step={step} log={log} />)
  const scores: [number, number][] = [
    [1, 1],
    [1, 2],
    [2, 3],
    [3, 4],
    [3, 5],
  ]
  for (const score of scores) await rerender(<Page step={step} log={log} score={score} />)
  expect(log).toEqual(['good', 'retry', 'below', 'good', 'good', 'reached', 'retry'])
})

test('a dictation that wins the step says so before its own verdict', async () => {
  const log: string[] = []
  const text = { tr: 'a', en: 'a' }
  const step = { kind: 'task', text, tool: 'dictation', check: { rounds: 2 } } as PackStep
  const { rerender } = await render(<Page step={step} log={log} />)
  for (const percent of [70, undefined, 50, undefined, 70, undefined, 100])
    await rerender(<Page step={step} log={log} percent={percent} />)
  expect(log).toEqual(['retry', 'retry', 'reached', 'retry', 'good'])
})
