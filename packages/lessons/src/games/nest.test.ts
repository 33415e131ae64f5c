/*
 * Tests the nest game on one small map, first through the rule checker and then by judging walks
 * hop by hop. A walk is a list of stone indexes, not of degrees. Cases replace single fields of
 * the shared map, so what they don't mention stays valid.
 */
import { describe, expect, it } from 'vitest'
import { type NestLevel, nestPathStatus, nestSolution } from './nest'
import { testRules } from './testRules'

/**
 * Stones 0, 1 and 2 form a triangle and stone 3 hangs off stone 2 as a dead end. Only stone 0
 * carries a home degree.
 */
const ring = {
  stones: [1, 3, 5, 3],
  edges: [
    [0, 1],
    [1, 2],
    [2, 0],
    [2, 3],
  ],
  start: 0,
}
const nest = (level: object) => ({ kind: 'nest', levels: [{ ...ring, ...level }] })

testRules([
  [nest({ goal: 'steps', n: 3 }), []],
  [nest({ goal: 'loop' }), ['nest adımında play olmaz'], [1, 3]],
  [nest({ goal: 'loop', start: 4 }), ['nest turu 1: nest start taş sayısından büyük']],
  [
    nest({ goal: 'loop', start: 1 }),
    ['nest turu 1: nest loop için start ev taşı (1 ya da 8) olmalı'],
  ],
  [
    nest({
      goal: 'visit',
      k: 2,
      edges: [
        [0, 1],
        [1, 0],
        [1, 2],
      ],
    }),
    ['nest turu 1: nest kenarları tekrarsız olmalı'],
  ],
  [
    nest({
      goal: 'steps',
      n: 3,
      edges: [
        [0, 1],
        [1, 2],
        [2, 3],
      ],
    }),
    ['nest turu 1: nest hedefi bu haritada sağlanamaz'],
  ],
])

describe('a walk over the nest', () => {
  const level = (goal: object) => ({ ...ring, ...goal }) as NestLevel

  it('must stand at home after exactly so many hops', () => {
    const steps = level({ goal: 'steps', n: 2 })
    expect(nestPathStatus(steps, [0, 1])).toEqual({ status: 'going' })
    expect(nestPathStatus(steps, [0, 1, 0])).toEqual({ status: 'ok' })
    expect(nestPathStatus(steps, [0, 1, 2])).toEqual({ status: 'no', why: 'end', reset: true })
  })

  it('goes on when it comes home before enough visits', () => {
    const visit = level({ goal: 'visit', k: 2 })
    // Coming home too early is a no without reset, so the same walk may go on and still win.
    expect(nestPathStatus(visit, [0, 1, 0])).toEqual({ status: 'no', why: 'few', reset: false })
    expect(nestPathStatus(visit, [0, 1, 0, 2, 0])).toEqual({ status: 'ok' })
  })

  it('comes back another way, and not too late', () => {
    const loop = level({ goal: 'loop' })
    expect(nestPathStatus(loop, [0, 1, 0])).toMatchObject({ why: 'sameWay' })
    expect(nestPathStatus(loop, [0, 1, 2, 0])).toEqual({ status: 'ok' })
    // The way round through stone 2 first is just as short. This one is found first because the
    // edge 0-1 stands before 2-0 in the list.
    expect(nestSolution(loop)).toEqual([0, 1, 2, 0])
  })
})
