import { expect, test } from 'vitest'
import { beginTake, type ConductTask, conductOn, judgeConducting } from './rules'

const beatsOf = (gaps: number[], swings: number[] = []) => {
  let t = 3
  return [0, ...gaps].map((gap, index) => {
    t += gap
    return { t, swing: index === 0 ? 0 : (swings[index - 1] ?? 0) }
  })
}

test.each<[ConductTask, number[], number[], string | undefined]>([
  ['steady', [0.4, 0.4, 0.4], [], 'incomplete'],
  ['steady', [0.1, 0.1, 0.1, 0.1], [], 'fast'],
  ['accel', [0.6, 0.6, 0.4, 0.4], [], undefined],
  ['accel', [0.5, 0.5, 0.45, 0.45], [], 'pace'],
  ['steady', [0.4, 0.4, 0.9, 0.4], [], undefined],
  ['steady', [0.1, 0.5, 0.9, 0.2], [], 'uneven'],
  ['quiet', [0.4, 0.4, 0.4, 0.4], [0.4, 0.3, 0.2, 0.1], undefined],
  ['quiet', [0.4, 0.4, 0.4, 0.4], [0.1, 0.1, 0.01, 0.01], 'small'],
  ['quiet', [0.4, 0.4, 0.4, 0.4], [0.1, 0.2, 0.3, 0.4], 'volume'],
])('%s with gaps %j and swings %j is "%s"', (task, gaps, swings, problem) => {
  expect(judgeConducting(beatsOf(gaps, swings), task)).toBe(problem)
})

test('a flick over all dots gives each its own time', () => {
  const take = beginTake({ x: 0, y: 0.5, t: 1 })
  const { beats } = conductOn(take, { x: 1, y: 0.2, t: 2 }, 5)
  expect(beats.map(({ t }) => Number(t.toFixed(2)))).toEqual([1.05, 1.25, 1.45, 1.65, 1.85])
  expect(beats[0].swing).toBe(0)
  expect(beats[1].swing).toBeCloseTo(0.3)
})

test('an even way that begins in the middle of the first dot has even beats', () => {
  let take = beginTake({ x: 0.1, y: 0.5, t: 0 })
  for (const t of [0, 1, 2, 3, 4]) take = conductOn(take, { x: 0.1 + t * 0.2, y: 0.5, t }, 5)
  const [first, ...later] = take.beats.map(({ t }) => t)
  expect(later.map((t, index) => t - [first, ...later][index])).toEqual(
    Array.from({ length: 4 }, () => expect.closeTo(1)),
  )
})

test('the swing between two beats counts once', () => {
  let take = beginTake({ x: 0.1, y: 0.5, t: 0 })
  take = conductOn(take, { x: 0.1, y: 0.5, t: 0 }, 5)
  take = conductOn(take, { x: 0.2, y: 0.1, t: 0.3 }, 5)
  take = conductOn(take, { x: 0.27, y: 0.5, t: 0.5 }, 5)
  take = conductOn(take, { x: 0.47, y: 0.5, t: 1 }, 5)
  expect(take.beats.map(({ swing }) => Number(swing.toFixed(2)))).toEqual([0, 0.4, 0])
})
