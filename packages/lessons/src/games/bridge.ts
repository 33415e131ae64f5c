/*
 * Builds a bridge of consecutive degrees from a few pillars and checks its levels. The layout is
 * the base: the walk reads its order, and the gaps are its slots, which the level check needs to
 * see whether anything is left to fill.
 */
import * as s from '../schema'
import {
  asShown,
  byLevel,
  degree,
  game,
  hasRepeats,
  outsideLevel,
  type Report,
  seedUpTo,
  withLevels,
} from './kit'

const levelSchema = s.strictObject({
  pillars: s.array(degree).min(2).max(5).optional(),
  dir: s.enum(['up', 'down']).optional(),
  blind: s.boolean().optional(),
  decoys: s.array(degree).max(2).optional(),
  seed: seedUpTo(9999),
})
export type BridgeLevel = s.infer<typeof levelSchema>

export const DEFAULT_PILLARS = [1, 3, 5]

/** One stop of the bridge: a pillar that stands, or a slot to fill with its degree. */
export interface BridgePlace {
  kind: 'pillar' | 'slot'
  d: number
}

export function bridgeLayout(pillars: number[], dir: 'up' | 'down' = 'up'): BridgePlace[] {
  // With no pillars both ends fall back to 1, so the layout is one slot at degree 1.
  const lowest = pillars.length > 0 ? Math.min(...pillars) : 1
  const highest = pillars.length > 0 ? Math.max(...pillars) : 1
  // Pillars [1, 3, 5] give five places, with slots at 2 and 4.
  const places = Array.from({ length: highest - lowest + 1 }, (_, i): BridgePlace => {
    const d = lowest + i
    return { kind: pillars.includes(d) ? 'pillar' : 'slot', d }
  })
  return dir === 'down' ? places.reverse() : places
}

/** There and back again, the far end sounding once. */
export function bridgeWalk(pillars: number[], dir: 'up' | 'down' = 'up'): number[] {
  const there = bridgeLayout(pillars, dir).map((place) => place.d)
  // Pillars [1, 3] walk 1, 2, 3, 2, 1: the way back drops the last place of the way there.
  return [...there, ...there.slice(0, -1).reverse()]
}

export function bridgeGaps(pillars: number[]): number[] {
  return bridgeLayout(pillars).flatMap((place) => (place.kind === 'slot' ? [place.d] : []))
}

function checkLevel(level: BridgeLevel, allowed: number[], report: Report) {
  const { pillars = DEFAULT_PILLARS, decoys = [] } = level
  const bridge = [...pillars, ...bridgeGaps(pillars)]
  if (hasRepeats(pillars)) report('pillars tekrarsız olmalı')
  // Equal lengths mean no slot was added: pillars [1, 2] leave nothing to fill.
  if (bridge.length === pillars.length) report('sütunlar arasında eksik derece olmalı')
  if (outsideLevel([...bridge, ...decoys], allowed)) report('derece basamakta yok')
  if (decoys.some((decoy) => bridge.includes(decoy))) report('decoys köprüdeki bir derece olamaz')
}

export const bridgeGame = game({
  schema: withLevels('bridge', levelSchema),
  minutes: { first: 1.9, further: 1.4 },
  check: byLevel('tur', checkLevel),
})

export const bridgeWay = asShown
