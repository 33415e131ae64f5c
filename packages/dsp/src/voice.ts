import { DEFAULT_VELOCITY } from '@tuvo/kiremo'
import { frequencyOf, type PitchSystemId } from '@tuvo/theory'

// The sound of one note. The synthesiser plays it and the offline render computes it from here.

/** Exponential ramps can neither start from 0 nor reach it. */
export const ENVELOPE_FLOOR = 1e-4
/** The shortest rise of a voice, which also sounds at least this long before its release. */
export const MIN_ATTACK_SEC = 0.008
export const VOICE_ATTACK_SEC = Math.max(MIN_ATTACK_SEC, 0.012)
export const DECAY_END_SEC = 0.18
export const RELEASE_SEC = 0.16
export const VOICE_PEAK_GAIN = 0.234118
export const SUSTAIN_RATIO = 0.44
/** The octave's sine against the triangle of the note itself. */
export const OCTAVE_PARTIAL_GAIN = 0.18
/** Nobody hears more. */
const HIGHEST_HZ = 20_000
/** The part of its written length that a note sounds. */
export const NOTE_GATE = 0.92

export interface VoiceLevels {
  peak: number
  sustain: number
}

export function velocityFactor(velocity: number): number {
  return Math.min(1.3, Math.max(0.1, velocity / DEFAULT_VELOCITY))
}

export function voiceLevels(velocity: number): VoiceLevels {
  const peak = VOICE_PEAK_GAIN * velocityFactor(velocity)
  return { peak, sustain: peak * SUSTAIN_RATIO }
}

/** The level of a voice that is not released yet, `elapsed` seconds after its start. */
export function envelopeAt(elapsed: number, peak: number, sustain: number): number {
  if (elapsed <= 0) return ENVELOPE_FLOOR
  if (elapsed < VOICE_ATTACK_SEC)
    return ENVELOPE_FLOOR * (peak / ENVELOPE_FLOOR) ** (elapsed / VOICE_ATTACK_SEC)
  if (elapsed < DECAY_END_SEC)
    return (
      peak * (sustain / peak) ** ((elapsed - VOICE_ATTACK_SEC) / (DECAY_END_SEC - VOICE_ATTACK_SEC))
    )
  return sustain
}

/** A triangle wave over the phase in cycles: -1 at 0, +1 half a cycle later. */
export function triangleWave(phase: number): number {
  const part = phase - Math.floor(phase)
  return part < 0.5 ? 4 * part - 1 : 3 - 4 * part
}

/** The frequency of a pitch, moved by hundredths of a half step. Files may hold any pitch at all. */
export function hertzOf(p: number, system: PitchSystemId, cents = 0): number {
  return Math.min(HIGHEST_HZ, frequencyOf(p, system) * 2 ** (cents / 1200))
}
