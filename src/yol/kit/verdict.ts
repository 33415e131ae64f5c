import type { PackStep } from '@tuvo/lessons'
import type { PitchItem } from '../../audio'

export type VerdictKind = 'ok' | 'no'

/** The cue waits until the child has seen the verdict. */
export const CUE_DELAY_MS = 250
const CUE_TAIL_MS = 80
const RETRY_PAUSE_MS = 500
const READING_MS = 2500

const cues: Record<VerdictKind, PitchItem[]> = {
  ok: [
    { p: 72, offsetSec: 0, durationSec: 0.15 },
    { p: 79, offsetSec: 0.14, durationSec: 0.34 },
  ],
  no: [
    { p: 67, offsetSec: 0, durationSec: 0.2 },
    { p: 64, offsetSec: 0.2, durationSec: 0.32 },
  ],
}

/** Two notes up or down, always in semitones, whatever the game's pitch system. */
export const verdictCue = (kind: VerdictKind) => cues[kind]

export function cueLengthMs(kind: VerdictKind): number {
  const end = Math.max(...cues[kind].map(({ offsetSec, durationSec }) => offsetSec + durationSec))
  return CUE_DELAY_MS + CUE_TAIL_MS + Math.round(end * 1000)
}

/** How long games wait after a wrong answer, so that its sound is heard to its end. */
export const retryDelayMs = () => cueLengthMs('no') + RETRY_PAUSE_MS

/** Whether the step judges what the child does. */
export function hasVerdictSlot(step: PackStep): boolean {
  if (step.kind === 'home_game') return true
  return step.kind === 'task' && Boolean(step.ask ?? step.target ?? step.check ?? step.game)
}

/** A verdict must stay long enough to be read before the player moves on. */
export function advanceDelayFor(step: PackStep, delayMs: number): number {
  return hasVerdictSlot(step) ? Math.max(delayMs, READING_MS) : delayMs
}
