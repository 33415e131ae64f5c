import { expect, test } from 'vitest'
import { checkSandwich } from './rules'

const tune = (...degrees: number[]) => degrees.map((d) => ({ d, len: 1 }))
const long = (...degrees: number[]) => degrees.map((d) => ({ d, len: 2 }))

test.each([
  // Only the height differs: the next thing to change is the speed.
  [tune(1, 2, 3), tune(6, 7, 8), 2, 'speed.slow'],
  [tune(1, 2, 3), tune(6, 7, 8), 1, undefined],
  [tune(6, 7, 8), tune(6, 7, 8), 2, 'height.low'],
  [tune(1, 2, 3), long(8, 6, 5), 3, undefined],
  [tune(1, 2, 3), long(1, 2, 3), 3, 'height.high'],
])('%j around %j, %i apart: %s', (bread, filling, differ, hint) => {
  expect(checkSandwich(bread, filling, differ)).toBe(hint)
})
