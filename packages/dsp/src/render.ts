/*
 * Computes a piece's melody as samples without an audio context, so it needs no browser audio.
 * Each note on the timeline becomes a `Tone` in seconds, and `addTone` mixes it into one shared
 * buffer. When all are in, `limitRendered` imitates the live output chain on the sum. The result
 * is copied to a second channel and can be encoded as WAV.
 */
import { type Piece, type PieceNote, playOrder, timeline } from '@tuvo/kiremo'
import { CEILING_GAIN, COMPRESSOR_SETTINGS, clampVolume, DEFAULT_VOLUME } from './graph'
import { stepSecondsFor } from './timing'
import {
  envelopeAt,
  hertzOf,
  NOTE_GATE,
  OCTAVE_PARTIAL_GAIN,
  RELEASE_SEC,
  triangleWave,
  voiceLevels,
} from './voice'
import { encodeWav } from './wav'

export const RENDER_SAMPLE_RATE = 44100
export const RENDER_TAIL_SEC = 0.2

export interface RenderOptions {
  sampleRate?: number
  masterGain?: number
  releaseTailSec?: number
}

export interface RenderedAudio {
  left: Float32Array<ArrayBuffer>
  right: Float32Array<ArrayBuffer>
  sampleRate: number
  durationSec: number
}

interface Tone {
  hz: number
  start: number
  length: number
  velocity: number
}

function toneOf(note: PieceNote, piece: Piece, stepSec: number): Tone {
  return {
    hz: hertzOf(note.p, piece.pitchSystem, note.fine_cents),
    start: note.step * stepSec,
    length: note.len * stepSec * NOTE_GATE,
    velocity: note.vel,
  }
}

/**
 * Adds to what is already in the buffer, so overlapping notes mix. What would sound past the
 * buffer's end is cut off.
 */
function addTone(samples: Float32Array, sampleRate: number, tone: Tone): void {
  const { hz, start, length } = tone
  const { peak, sustain } = voiceLevels(tone.velocity)
  const first = Math.max(0, Math.floor(start * sampleRate))
  const end = Math.min(samples.length, Math.floor((start + length) * sampleRate))
  const last = Math.min(samples.length, Math.ceil((start + length + RELEASE_SEC) * sampleRate))
  // The level at which the release begins. It starts as `sustain` for a note too short to have a
  // sample before its end.
  let held = sustain
  for (let index = first; index < last; index += 1) {
    const elapsed = index / sampleRate - start
    if (index < end) held = envelopeAt(elapsed, peak, sustain)
    // From `end` on, the last held level falls in a straight line to zero: halfway through
    // `RELEASE_SEC` half of it is left.
    const level =
      index < end ? held : held * (1 - Math.min(1, (index - end) / sampleRate / RELEASE_SEC))
    const octave = OCTAVE_PARTIAL_GAIN * Math.sin(2 * Math.PI * 2 * elapsed * hz)
    samples[index] += (triangleWave(elapsed * hz) + octave) * level
  }
}

/** The output chain's limiter and ceiling on a buffer, in place. */
export function limitRendered(samples: Float32Array, sampleRate: number, masterGain: number): void {
  const threshold = 10 ** (COMPRESSOR_SETTINGS.threshold / 20)
  // The share of the follower that survives one sample: at 44,100 Hz the attack spans 132.3
  // samples, which gives about 0.992.
  const attack = Math.exp(-1 / (COMPRESSOR_SETTINGS.attack * sampleRate))
  const release = Math.exp(-1 / (COMPRESSOR_SETTINGS.release * sampleRate))
  // Starting from zero, the follower lags behind a loud beginning, so the final clamp has to catch
  // those peaks.
  let follower = 0
  for (let index = 0; index < samples.length; index += 1) {
    const sample = samples[index] * masterGain
    const size = Math.abs(sample)
    const glide = size > follower ? attack : release
    follower = glide * follower + (1 - glide) * size
    // Above the threshold the excess is divided by the ratio: a follower of 1 gives 0.316 + 0.684
    // / 12, a gain of about 0.373.
    const gain =
      follower > threshold
        ? (threshold + (follower - threshold) / COMPRESSOR_SETTINGS.ratio) / follower
        : 1
    const limited = sample * gain * CEILING_GAIN
    samples[index] = Math.min(CEILING_GAIN, Math.max(-CEILING_GAIN, limited))
  }
}

/** The melody of the play order as samples, the same for the same piece every time. */
export function renderPieceAudio(piece: Piece, options: RenderOptions = {}): RenderedAudio {
  const { sampleRate = RENDER_SAMPLE_RATE, releaseTailSec = RENDER_TAIL_SEC } = options
  const stepSec = stepSecondsFor(piece)
  const durationSec = playOrder(piece).length * piece.time.cycleSteps * stepSec + releaseTailSec
  // At least one sample, so that the buffer is never empty.
  const left = new Float32Array(Math.max(1, Math.round(durationSec * sampleRate)))
  for (const note of timeline(piece, 'melody'))
    addTone(left, sampleRate, toneOf(note, piece, stepSec))
  // Has to wait until every note is mixed in, because the limiter answers to the sum.
  limitRendered(left, sampleRate, clampVolume(options.masterGain ?? DEFAULT_VOLUME))
  return { left, right: left.slice(), sampleRate, durationSec }
}

/** The piece as a WAV file. Throws when an extremely long piece does not fit into the memory. */
export function renderWavBytes(piece: Piece, options?: RenderOptions): Uint8Array<ArrayBuffer> {
  const { left, right, sampleRate } = renderPieceAudio(piece, options)
  return encodeWav(left, right, sampleRate)
}
