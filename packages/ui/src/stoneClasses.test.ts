/*
 * Checks how degrees turn into colour slots and class names.
 */
import { expect, it } from 'vitest'
import { degreeColorClass, stoneClass, stoneColorVar } from './stoneClasses'

// No degree and 0 count as a rest, slot 8. Degree 8 shares slot 1 with the home, while 9 and -2
// are clamped to 8 and 1.
it.each([
  [undefined, 'g-d8'],
  [0, 'g-d8'],
  [3, 'g-d3'],
  [8, 'g-d1'],
  [9, 'g-d8'],
  [-2, 'g-d1'],
])('degree %s has the colour class %s', (degree, color) => {
  expect(stoneClass(degree)).toBe(`g-stone ${color} g-stone--plaka`)
})

it('gives a stone without a plate, a label and a colour', () => {
  expect(stoneClass(5, { plaka: false, ek: 'g-stone--xs' })).toBe('g-stone g-d5 g-stone--xs')
  expect(degreeColorClass(2)).toBe('g-renk g-d2')
  expect(stoneColorVar(8)).toBe('var(--g-stone-1)')
})
