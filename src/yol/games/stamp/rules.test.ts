import { levelRows } from '@tuvo/theory'
import { expect, test } from 'vitest'
import { stampKeys, stampRows, stampSounds } from './rules'

const level = { cols: 9, count: 3, own: {} }
const rows = levelRows('ravelo', 'major')

test.each([
  [[0, 1], [1, 2, 3, 4, 5, 6, 7], true],
  [[0, -1], [2, 3, 4, 5, 6, 7, 8], false],
])('heights %j leave the stones %j', (shifts, degrees, isTopHidden) => {
  expect(stampKeys({ ...level, shifts }, rows)).toEqual({ degrees, isTopHidden })
})

test('a height that would push the motif off the scale is not offered', () => {
  expect(stampRows({ ...level, shifts: [-1, 0, 2], motif: [1, 2, 3] })).toEqual([2, 0])
})

test('empty columns before a stamp are heard as silence, those after the last are not', () => {
  const sounds = stampSounds(
    [1, 2, 3],
    [
      { start: 4, shift: 0 },
      { start: 1, shift: 2 },
    ],
    0.5,
  )
  expect(sounds.map(({ at, d, tag }) => [at, d, tag])).toEqual([
    [4, 1, 0],
    [5, 2, 0],
    [6, 3, 0],
    [1, 3, 1],
    [2, 4, 1],
    [3, 5, 1],
  ])
})
