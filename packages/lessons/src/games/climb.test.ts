/*
 * Tests the route rules and how moves are measured on the ledges.
 */
import { expect, it } from 'vitest'
import { climbMoves } from './climb'
import { stepClass } from './kit/arrows'
import { testRules } from './testRules'

testRules([
  [
    { kind: 'climb', levels: [{ ledges: [1, 3, 5], route: [1, 1, 4, 5] }] },
    [
      'climb turu 1: climb route çıkıntılarda olmalı',
      'climb turu 1: climb route yan yana aynı çıkıntıyı içeremez',
    ],
  ],
])

it('measures moves over the degrees in play', () => {
  // Unsorted on purpose of the test: distance follows the order 1, 3, 5. From 1 to 5 is two
  // places, a big move, while 5 to 3 is one.
  const box = [5, 1, 3]
  expect(stepClass(1, 5, box)).toBe('bigUp')
  expect(stepClass(5, 3, box)).toBe('down')
  expect(stepClass(4, 4, box)).toBe('same')
  expect(climbMoves([1, 3, 5, 1], box)).toEqual([
    { dir: 'up', kind: 'step' },
    { dir: 'up', kind: 'step' },
    { dir: 'down', kind: 'leap' },
  ])
})
