import type { GameConfig } from '../../kit'

type TempoConfig = GameConfig<'tempo'>

export interface TempoZone {
  way: 'faster' | 'slower'
  /** Beats a minute, both included. */
  min: number
  max: number
}

export const SLOWEST = 40
export const FASTEST = 200
const TOLERANCE = 0.12

export const clampBpm = (bpm: number) => Math.min(FASTEST, Math.max(SLOWEST, Math.round(bpm)))

/** The lever begins far from the tempo that it has to meet. */
export const matchStartBpm = (target: number) => clampBpm(target * (target > 100 ? 0.6 : 1.6))

export const isBeside = (bpm: number, target: number, tolerance = TOLERANCE) =>
  Math.abs(bpm - target) <= target * tolerance

export const isInZone = (bpm: number, { min, max }: TempoZone) => min <= bpm && bpm <= max

/** Clearly faster than at the start, and clearly slower. */
export function changeZones(start: number, order: TempoConfig['order']): TempoZone[] {
  const zones: TempoZone[] = [
    { way: 'faster', min: Math.min(190, Math.round(start * 1.3)), max: FASTEST },
    { way: 'slower', min: SLOWEST, max: Math.round(start * 0.77) },
  ]
  return order === 'slower-faster' ? zones.reverse() : zones
}

/** A tempo that keeps the lever where it has to stay. */
export const middleOfZone = ({ min, max }: TempoZone) => Math.round((min + max) / 2)

/** The card that plays the faster, or slower, of two tempos; −1 when they are alike. */
export function rightCard([first, second]: readonly number[], pick: TempoConfig['pick']): number {
  if (first === second) return -1
  return first > second === (pick !== 'slower') ? 0 : 1
}
