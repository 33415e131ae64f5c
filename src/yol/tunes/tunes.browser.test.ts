import { beforeEach, expect, test } from 'vitest'
import { addTuneStone, appendYolTune, readYolTunes } from './tunes'

const key = 'ravelo.yol.tunes.v1'
const tune = (week: number) => ({ week, at: '2026-03-02T09:00:00.000Z', notes: [1, 2, 3, 8] })

beforeEach(() => localStorage.clear())

test('the thirty latest tunes stay', () => {
  for (let week = 1; week <= 31; week++) expect(appendYolTune(tune(week))).toBe(true)
  expect(readYolTunes().map(({ week }) => week)).toEqual(
    Array.from({ length: 30 }, (_, i) => i + 2),
  )
})

test.each([
  ['no json', []],
  ['{"week":1}', []],
  [
    JSON.stringify([
      tune(3),
      null,
      { ...tune(4), notes: [1, 2, 3] },
      { ...tune(4), notes: [1, 2, 3, 9] },
      { ...tune(4), at: 5 },
      { ...tune(0) },
    ]),
    [tune(3)],
  ],
])('what is damaged in %s is left out', (stored, tunes) => {
  localStorage.setItem(key, stored)
  expect(readYolTunes()).toEqual(tunes)
})

test('a tune ends with its eighth stone and knows no ninth pad', () => {
  const seven = [1, 2, 3, 4, 5, 6, 7]
  expect(addTuneStone(seven, 9)).toBe(seven)
  const full = addTuneStone(seven, 8)
  expect(full).toEqual([...seven, 8])
  expect(addTuneStone(full, 1)).toBe(full)
})
