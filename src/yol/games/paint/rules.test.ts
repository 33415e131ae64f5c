import { expect, test } from 'vitest'
import { expectedPaintRuns, judgePaint, paintedSounds, strokeCells } from './rules'

const written = (sounds: { start: number; len: number }[]) =>
  sounds.map(({ start, len }) => `${start}:${len}`).join()

test.each([
  ['a tap paints the square under it', 0.49, 0.49, { start: 3, end: 3 }],
  ['so does one on the strip’s edge', 1, 1, { start: 7, end: 7 }],
  ['a tap that rolls over a border stays one square', 0.49, 0.51, { start: 4, end: 4 }],
  ['a drag paints all that it crosses', 0.05, 0.45, { start: 0, end: 3 }],
])('%s', (_, from, to, cells) => {
  expect(strokeCells(from, to, 8)).toEqual(cells)
})

test('a later stroke cuts an earlier one, and neighbours stay apart', () => {
  const long = { start: 0, end: 3 }
  expect(written(paintedSounds([long, { start: 2, end: 2 }], 8))).toBe('0:2,2:1,3:1')
  expect(
    written(
      paintedSounds(
        [
          { start: 2, end: 3 },
          { start: 0, end: 1 },
        ],
        8,
      ),
    ),
  ).toBe('0:2,2:2')
})

test('the example leaves its rest before the last sound', () => {
  expect(written(expectedPaintRuns('lsl', true))).toBe('0:2,2:1,4:2')
  expect(written(expectedPaintRuns('lsl', false))).toBe('0:2,2:1,3:2')
})

test.each([
  ['', 'empty'],
  ['1:2,3:1', 'start'],
  ['0:2', 'few'],
  ['0:1,1:1,2:1,3:1', 'many'],
  ['0:4,4:3,7:1', 'rest'],
  ['0:1,2:2,5:2', 'pattern'],
  ['0:3,3:2,6:1', undefined],
])('a track of %s has the problem "%s"', (track, problem) => {
  const sounds = track
    .split(',')
    .filter(Boolean)
    .map((sound) => sound.split(':').map(Number))
    .map(([start, len]) => ({ start, len }))
  const rules = { pattern: 'lls', rest: true, startOnOne: true }
  expect(judgePaint(sounds, 8, rules)).toBe(problem)
})
