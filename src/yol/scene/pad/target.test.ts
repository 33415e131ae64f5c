import { expect, test } from 'vitest'
import { adaptPadTarget, checkPadTaps } from './target'

const eight = [1, 2, 3, 4, 5, 4, 3, 1]

test.each([
  [-2, [1, 3, 5], 2],
  [-2, [1], 1],
  [-1, eight, 6],
  [0, eight, 8],
  [1, eight, 8],
  [Number.NaN, eight, 8],
])('at level %s the target %j keeps %i stones', (level, target, kept) => {
  expect(adaptPadTarget(level, target).target).toHaveLength(kept)
})

test.each([-2, -1])('at level %s a call or a motif that comes again stays whole', (level) => {
  expect(adaptPadTarget(level, [5, 3, 5, 3, 1]).target).toEqual([5, 3, 1])
  expect(adaptPadTarget(level, [1, 2, 3, 1, 2, 3]).target).toEqual([1, 2, 3])
})

test('a tune that comes home still does, and one that sets out from there begins there', () => {
  expect(adaptPadTarget(-2, [1, 3, 5, 6, 5, 3, 1]).target).toEqual([6, 5, 3, 1])
  expect(adaptPadTarget(-2, [1, 2, 3, 4, 5], [1, 0, 2, 3, 0, 4, 5])).toMatchObject({
    target: [1, 2, 3],
    melody: [1, 0, 2, 3],
  })
})

test('a melody is cut with its target, and only then', () => {
  const withRest = [1, 2, 0, 3, 4, { d: 5, len: 1 }, 4, 0, 3, 1]
  expect(adaptPadTarget(-1, eight, withRest).melody).toEqual(withRest.slice(3))
  expect(adaptPadTarget(-1, eight, [1, 5, 1]).melody).toEqual([1, 5, 1])
  expect(adaptPadTarget(0, eight, withRest).melody).toBe(withRest)
})

test('the last taps are judged, and the two homes are one', () => {
  const check = { count: 4, first: 1, last: 5 }
  expect(checkPadTaps([2, 1, 3], check)).toEqual({ ok: false })
  expect(checkPadTaps([2, 1, 3, 4], check)).toEqual({ ok: false, missing: 'first' })
  expect(checkPadTaps([2, 1, 3, 4, 5], check)).toEqual({ ok: true })
  expect(checkPadTaps([8, 1, 3, 4], check)).toEqual({ ok: false, missing: 'last' })
})
