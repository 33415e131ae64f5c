import type { WagonKind } from '@tuvo/lessons'
import { describe, expect, it } from 'vitest'
import { sceneScale } from '../../dunya'
import {
  planTrainWorld,
  rollMsOf,
  trainWorldFits,
  wagonEvents,
  wagonHitBox,
  wagonRefusal,
} from './rules'

it('plays wagons one after the other, empty ones in silence', () => {
  const events = wagonEvents(['long', 'rest', 'short'], 3, 0.25)
  expect(events).toEqual([
    { d: 3, at: 0, dur: 0.45, tag: 0 },
    { d: 3, at: 0.75, dur: 0.225, tag: 2 },
  ])
})

it.each<[WagonKind[], WagonKind, string | undefined]>([
  [['long', 'short'], 'short', undefined],
  [['long', 'short'], 'long', 'room'],
  [['rest'], 'rest', 'stock'],
  [['rest', 'long'], 'long', 'room'],
])('to %j it adds a %s wagon unless there is no %s', (wagons, kind, refusal) =>
  expect(wagonRefusal({ track: 4, supply: { long: 1, rest: 1 } }, wagons, kind)).toBe(refusal),
)

it.each([
  [1.5, 1500],
  [0.36, 1200],
])('rolls as long as its rhythm of %d s', (seconds, ms) => expect(rollMsOf(seconds)).toBe(ms))

describe('the track as a world', () => {
  it('is as long as its steps, the engine and the way to roll', () => {
    expect(planTrainWorld(4)).toMatchObject({ trackLength: 256, railLength: 410, start: 105 })
  })

  it('gives every wagon room for a finger', () => {
    const plan = planTrainWorld(9)
    const scale = sceneScale(736, 300, plan.content)
    const hit = wagonHitBox(plan, { offset: 8, length: 1 }, scale)
    expect(Math.min(hit.w, hit.h) * scale).toBeGreaterThanOrEqual(55.9)
    expect(trainWorldFits([4, 9], { w: 736, h: 300 })).toBe(true)
    expect(trainWorldFits([4, 9], { w: 366, h: 300 })).toBe(false)
  })
})
