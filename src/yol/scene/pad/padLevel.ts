import { KEPT, keep, readKept } from '../../../drawer'
import { clampPadLevel } from './target'

/** How hard the pad targets are for this child; it goes with them from week to week. */
export function readPadLevel(): number {
  const stored = readKept(KEPT.padLevel) as { v?: unknown; padTarget?: unknown } | null | undefined
  const isKnown = stored?.v === 1 && typeof stored.padTarget === 'number'
  return isKnown ? clampPadLevel(stored.padTarget as number) : 0
}

export function writePadLevel(level: number): void {
  keep(KEPT.padLevel, { v: 1, padTarget: clampPadLevel(level) })
}
