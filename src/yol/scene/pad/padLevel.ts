import { readJson, writeJson } from '../../../platform'
import { clampPadLevel } from './target'

const KEY = 'ravelo.yol.adapt.v1'

/** How hard the pad targets are for this child; it goes with them from week to week. */
export function readPadLevel(): number {
  const stored = readJson(KEY) as { v?: unknown; padTarget?: unknown } | null | undefined
  const isKnown = stored?.v === 1 && typeof stored.padTarget === 'number'
  return isKnown ? clampPadLevel(stored.padTarget as number) : 0
}

export function writePadLevel(level: number): void {
  writeJson(KEY, { v: 1, padTarget: clampPadLevel(level) })
}
