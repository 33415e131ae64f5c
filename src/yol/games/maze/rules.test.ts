import { expect, it, test } from 'vitest'
import { floorPointOnScreen } from '../../dunya'
import {
  describeMazeMiss,
  hopDelays,
  ideaSounds,
  ideaStarts,
  PAD,
  planMazeWorld,
  shuffleFork,
  targetOf,
} from './rules'

const ideaOf = (...notes: (number | [number, number])[]) =>
  notes.map((note) =>
    typeof note === 'number' ? { d: note, len: 1 } : { d: note[0], len: note[1] },
  )

it.each([
  [ideaOf(3), ideaOf(5), 'lower'],
  [ideaOf(5), ideaOf(3), 'higher'],
  [ideaOf([3, 4]), ideaOf([3, 2]), 'longer'],
  [ideaOf([3, 1], 5), ideaOf([3, 2], 5), 'shorter'],
  [ideaOf(3, 5), ideaOf(5, 3), 'pattern'],
  [ideaOf(2), ideaOf(2, 4), 'pattern'],
])('tells how Zunu sounded %#', (target, chosen, miss) =>
  expect(describeMazeMiss(target, chosen)).toBe(miss),
)

test('the right way may lie anywhere, and is known again', () => {
  const fork = { target: [5, 1], distractors: [[1, 5], [3]] }
  for (const random of [() => 0, () => 0.999]) {
    const shuffled = shuffleFork(fork, random)
    expect(shuffled.ideas).toHaveLength(3)
    expect(targetOf(shuffled)).toEqual(ideaOf(5, 1))
  }
})

test('the ideas follow each other, and Zunu lands with each', () => {
  const ideas = [ideaOf(5, 1), ideaOf(1, 3)]
  expect(ideaSounds(ideas[0]!).map(({ at, dur }) => [at, dur])).toEqual([
    [0, 0.34],
    [0.4, 0.34],
  ])
  expect(ideaStarts(ideas)[1]).toBeCloseTo(0.89)
  expect(hopDelays(ideas)).toEqual([400, 890])
})

it.each([
  [600, 300, [2, 2]],
  [358, 420, [2, 3]],
])('puts each pad above its buttons in a room of %i × %i', (w, h, counts) => {
  const { pads, scale, pan } = planMazeWorld(counts, { w, h })
  pads.forEach((row, fork) => {
    const column = (w - 12 * (row.length - 1)) / row.length
    const seen = row.map(({ gx, gy }) => {
      const { x } = floorPointOnScreen({ x: gx, y: gy, z: PAD.h }, pan)
      return w / 2 + (x - 353) * scale
    })
    for (const [way, x] of seen.entries())
      expect(x).toBeCloseTo(way * (column + 12) + column / 2, 1)
    expect(PAD.w * scale, `row ${fork}`).toBeLessThan(column)
  })
})
