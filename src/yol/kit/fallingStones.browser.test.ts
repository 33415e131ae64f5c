import { expect, test } from 'vitest'
import { nextTarget } from './FallingStones'

test('where nothing falls, a stone asks for its touch a moment before its time', () => {
  const targets = [1000, 2000].map((ms) => ({ ms, d: 1 }))
  const next = [700, 800, 1200, 1300, 1800].map((ms) => nextTarget(targets, [], ms, 200))
  expect(next).toEqual([-1, 0, 0, -1, 1])
})
