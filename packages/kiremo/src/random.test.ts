import { expect, test } from 'vitest'
import { pickRandom, seededRandom } from './random'

const firstOf = (seed: number) => seededRandom(seed)()

test('a seed gives the published sequence', () => {
  const random = seededRandom(1)
  expect([random(), random(), random()]).toEqual([
    0.6270739405881613, 0.002735721180215478, 0.5274470399599522,
  ])
  expect(firstOf(0)).toBe(0.26642920868471265)
})

test('seeds count as whole 32-bit numbers', () => {
  expect(firstOf(4294967297)).toBe(firstOf(1))
  expect(firstOf(1.9)).toBe(firstOf(1))
  expect(firstOf(Number.NaN)).toBe(firstOf(0))
})

test('a pick takes one number, also from a list of one', () => {
  const random = seededRandom(1)
  expect(pickRandom(random, ['only'])).toBe('only')
  expect(random()).toBe(0.002735721180215478)
  expect(() => pickRandom(random, [])).toThrow(new RangeError('Boş listeden seçilemez'))
})
