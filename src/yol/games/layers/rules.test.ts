import { expect, test } from 'vitest'
import { emptyLane, type LayersConfig, missingInLane, noteStarts, paintLaneSlot } from './rules'

const rules: LayersConfig = {
  kind: 'layers',
  bass: [1, 4, 5],
  slots: 4,
  count: 4,
  startOn: 1,
  endOn: 1,
}

test.each([
  [[0, 0, 0, 0], 'e2b.layers.hintEmpty', undefined],
  [[4, 4, 5, 0], 'e2b.layers.hintCount', { n: 4 }],
  [[4, 4, 5, 1], 'e2b.layers.hintStart', { d: 1 }],
  [[1, 4, 5, 5], 'e2b.layers.hintEnd', { d: 1 }],
  [[1, 4, 5, 1], undefined, undefined],
])('a bass of %j lacks %s', (lane, key, values) => {
  expect(missingInLane(lane, rules)).toEqual(key && (values ? { key, values } : { key }))
})

test('some stones are enough where no number is asked for', () => {
  const few: LayersConfig = { kind: 'layers', bass: [1], slots: 4, min: 3 }
  expect(missingInLane([1, 0, 0, 1], few)?.values).toEqual({ n: 3 })
  expect(missingInLane([1, 0, 1, 1], few)).toBeUndefined()
})

test('the same stone once more takes it out, another one replaces it', () => {
  const lane = paintLaneSlot(emptyLane(3), 1, 4)
  expect(paintLaneSlot(lane, 1, 5)).toEqual([0, 5, 0])
  expect(paintLaneSlot(lane, 1, 4)).toEqual([0, 0, 0])
  expect(paintLaneSlot(lane, 3, 4)).toBe(lane)
})

test('rests move time on', () => {
  const notes = noteStarts([1, { d: 0, len: 1 }, { d: 3, len: 4 }])
  expect(notes.map(({ start }) => start)).toEqual([0, 2, 3])
})
