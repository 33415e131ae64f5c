import { levelRows } from '@tuvo/theory'
import { expect, test } from 'vitest'
import { placeAt } from './places'

const rows = levelRows('satir', 'major').reverse()
const beats = [0, 4, 8, 12]

const stepAt = (x: number, width: number, wanted?: number[]) =>
  placeAt(x, 5, { left: 0, top: 0, width, height: 100 }, rows, 16, wanted)?.step

test('on a phone a finger right beside a wanted step means it', () => {
  const phone = 16 * 18
  // Step 4 lies from 72 to 90.
  expect([62, 64, 80, 98, 100].map((x) => stepAt(x, phone, beats))).toEqual([3, 4, 4, 4, 5])
  expect([64, 98].map((x) => stepAt(x, phone))).toEqual([3, 5])
  expect([-3, 289].map((x) => stepAt(x, phone, beats))).toEqual([undefined, undefined])
  // Wide columns need no help.
  expect(stepAt(4 * 40 - 5, 16 * 40, beats)).toBe(3)
})
