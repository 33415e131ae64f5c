import type { LessonPack, PackStep } from '@tuvo/lessons'
import { expect, test } from 'vitest'
import { estimateStepMinutes, groupStepMoves, weekMinutes } from './minutes'
import { addStepSeconds, minutesOf, normalizeStepTimes, weekTimes } from './stepTimes'

const task = (more: object) => ({ kind: 'task', ...more }) as PackStep
const packOf = (...steps: PackStep[]) => ({ steps }) as LessonPack

test.each([
  [task({ tool: 'listen', olcum: 4.1 }), 4.1],
  [task({ tool: 'listen', ask: 'home' }), 0.7],
  [task({ tool: 'game', game: { kind: 'mode', levels: [{}, {}, {}] } }), 4.9],
  [task({ tool: 'game', game: { kind: 'stage' } }), 3.5],
  [task({ tool: 'game' }), 1.5],
  [task({}), 0.4],
  [{ kind: 'home_game', rounds: 3 } as PackStep, 1.5],
])('%o takes %f minutes', (step, minutes) => expect(estimateStepMinutes(step)).toBe(minutes))

test('a week counts its lesson in whole minutes', () => {
  const homework = task({ tool: 'grid', homework: true })
  expect(weekMinutes(packOf(task({}), homework))).toBe(1)
  expect(weekMinutes(packOf(task({ olcum: 12.5 }), homework))).toBe(13)
  expect(weekMinutes(packOf(homework))).toBe(0)
})

test('steps gather into the moves of the lesson', () => {
  const moves = groupStepMoves([
    { kind: 'pad', minutes: 0.5 },
    { kind: 'listen', minutes: 0.4 },
    { kind: 'grid', minutes: 2.5 },
    { kind: 'echo', minutes: 1.3 },
  ])
  expect(moves).toEqual([
    { id: 'duy', minutes: expect.closeTo(1.7) },
    { id: 'cal', minutes: 3 },
  ])
})

test('only sound seconds are kept and shown', () => {
  const stored = {
    v: 1,
    weeks: { 10: { 0: 30 }, 2: { 0: 12.3, 1: 0, 2: -3, 3: 'x' }, 4: { 0: 0 } },
  }
  const times = addStepSeconds(normalizeStepTimes(stored), 2, 0, 0.25)
  expect(times.weeks).toEqual({ 2: { 0: 12.6 }, 10: { 0: 30 } })
  expect(weekTimes(times).map(({ week }) => week)).toEqual([2, 10])
  expect(addStepSeconds(times, 2, 0, Number.NaN)).toBe(times)
  for (const broken of [undefined, 'x', { v: 2, weeks: stored.weeks }, { v: 1, weeks: null }])
    expect(normalizeStepTimes(broken)).toEqual({ v: 1, weeks: {} })
  expect([0, 20, 89, 90].map(minutesOf)).toEqual([0, 1, 1, 2])
})
