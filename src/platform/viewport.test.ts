import { expect, it } from 'vitest'
import { usableViewportHeight } from './viewport'

it.each([
  [{ visualHeight: 600.7, visualScale: 1, innerHeight: 640 }, 600],
  [{ visualHeight: 400, visualScale: 1.5, innerHeight: 640 }, 640],
  [{ visualHeight: undefined, visualScale: 1, innerHeight: 640 }, 640],
  [{ visualHeight: 0, visualScale: 1, innerHeight: 0 }, undefined],
])('of %o, %s pixels can be used', (metrics, height) => {
  expect(usableViewportHeight(metrics)).toBe(height)
})
