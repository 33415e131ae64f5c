import { expect, test } from 'vitest'
import { degreePalette } from '../../kit/degreePalette'
import { doubleNote, lengthPalette } from './rules'

test.each([
  [[1, 3, 5, 8], undefined, [1, 2, 3, 4, 5, 8]],
  [[8], undefined, [1, 8]],
  [
    [1, 3],
    [5, 3, 1],
    [1, 3, 5],
  ],
])('%j with %j offers %j', (tune, given, palette) => {
  expect(degreePalette(tune, given)).toEqual(palette)
})

test('a short and a long note are always offered', () => {
  expect(lengthPalette([{ d: 1, len: 1 }])).toEqual([1, 2])
  expect(lengthPalette([{ d: 1, len: 4 }])).toEqual([1, 2, 4])
  expect(
    lengthPalette([
      { d: 1, len: 4 },
      { d: 1, len: 3 },
    ]),
  ).toEqual([3, 4])
})

test('a new stone is a copy before the old one', () => {
  const [a, b] = [
    { d: 1, len: 1 },
    { d: 3, len: 2 },
  ]
  expect(doubleNote([a, b], 1)).toEqual([a, b, b])
})
