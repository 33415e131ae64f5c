/*
 * Synthesises drum sounds from oscillators and noise, without recorded samples. `playDrumHit`
 * picks the sound: a kick is two falling sine tones, a shaker is one burst of filtered noise, and
 * a clap is three bursts close together. Each source runs through a gain from `strikeGain` into
 * the outlet's click bus and is started by the outlet, which can therefore still silence it later.
 * The noise is made once for each context and shared by its hits.
 */
import { connectInRow } from './connect'
import type { Outlet } from './outlet'
import { ENVELOPE_FLOOR, MIN_ATTACK_SEC } from './voice'

export type DrumKind = 'kick' | 'clap' | 'shaker'

/**
 * `frequency` and `quality` shape the band-pass filter. `decaySec` counts from the strike itself,
 * so it includes the attack.
 */
export interface NoiseHit {
  frequency: number
  quality: number
  peak: number
  decaySec: number
}

/**
 * The noise is not looped, so it has to outlast a hit: the longest one here runs 0.14 + 0.02 s.
 */
const NOISE_SEC = 0.5
const CLAP: NoiseHit = { frequency: 1500, quality: 1.1, peak: 0.55, decaySec: 0.03 }
/**
 * Two short bursts and a longer one, heard as a single clap that has faded 0.024 + 0.14 = 0.164 s
 * after the strike.
 */
const CLAP_HITS = [
  { delaySec: 0, decaySec: CLAP.decaySec },
  { delaySec: 0.011, decaySec: CLAP.decaySec },
  { delaySec: 0.024, decaySec: 0.14 },
]
const SHAKER: NoiseHit = { frequency: 6500, quality: 0.8, peak: 0.28, decaySec: 0.07 }

/**
 * Weak keys let a context that is no longer used be collected together with its noise.
 */
const noiseBuffers = new WeakMap<BaseAudioContext, AudioBuffer>()

function makeNoise(ctx: BaseAudioContext): AudioBuffer {
  const buffer = ctx.createBuffer(1, Math.floor(ctx.sampleRate * NOISE_SEC), ctx.sampleRate)
  const samples = buffer.getChannelData(0)
  // A fixed seed gives the same noise every time.
  let state = 12345
  for (let index = 0; index < samples.length; index += 1) {
    // `Math.imul` keeps the low 32 bits and `>>> 0` makes them unsigned. Divided by 2 ** 31 they
    // span 0 to 2, and less 1 that is -1 to 1: a state of 2 ** 31 gives 0.
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0
    samples[index] = state / 2 ** 31 - 1
  }
  return buffer
}

/** The one noise that every clap and shaker of a context plays. */
export function noiseBuffer(ctx: BaseAudioContext): AudioBuffer {
  const buffer = noiseBuffers.get(ctx) ?? makeNoise(ctx)
  noiseBuffers.set(ctx, buffer)
  return buffer
}

/** A gain that rises to the peak within the shortest attack and falls back by `decaySec`. */
export function strikeGain(
  ctx: BaseAudioContext,
  time: number,
  peak: number,
  decaySec: number,
): GainNode {
  const strike = ctx.createGain()
  // An exponential ramp can neither start from nor reach zero, hence the floor at both ends.
  strike.gain.setValueAtTime(ENVELOPE_FLOOR, time)
  strike.gain.exponentialRampToValueAtTime(peak, time + MIN_ATTACK_SEC)
  // Measured from `time`, not from the peak, so `decaySec` must be longer than `MIN_ATTACK_SEC`.
  strike.gain.exponentialRampToValueAtTime(ENVELOPE_FLOOR, time + decaySec)
  return strike
}

export function playNoiseHit(outlet: Outlet, time: number, hit: NoiseHit): void {
  const { ctx } = outlet
  const source = ctx.createBufferSource()
  source.buffer = noiseBuffer(ctx)
  const band = ctx.createBiquadFilter()
  band.type = 'bandpass'
  band.frequency.value = hit.frequency
  band.Q.value = hit.quality
  connectInRow(source, band, strikeGain(ctx, time, hit.peak, hit.decaySec), outlet.clicks)
  outlet.start(source, time, time + hit.decaySec + 0.02)
}

interface FallingTone {
  fromHz: number
  toHz: number
  fallSec: number
  peak: number
  decaySec: number
}

const KICK: readonly FallingTone[] = [
  { fromHz: 150, toHz: 48, fallSec: 0.12, peak: 0.9, decaySec: 0.32 },
  // The knock of the beater: a tablet's small speaker can't play the skin.
  { fromHz: 900, toHz: 300, fallSec: 0.03, peak: 0.25, decaySec: 0.07 },
]

export function playKick(outlet: Outlet, time: number): void {
  for (const { fromHz, toHz, fallSec, peak, decaySec } of KICK) {
    const sine = outlet.ctx.createOscillator()
    sine.frequency.setValueAtTime(fromHz, time)
    // The pitch falls by equal ratios: the first tone passes about 85 Hz halfway from 150 to 48,
    // then stays at 48 until its gain has faded.
    sine.frequency.exponentialRampToValueAtTime(toHz, time + fallSec)
    connectInRow(sine, strikeGain(outlet.ctx, time, peak, decaySec), outlet.clicks)
    outlet.start(sine, time, time + decaySec + 0.02)
  }
}

export function playDrumHit(outlet: Outlet, kind: DrumKind, time: number): void {
  if (kind === 'kick') playKick(outlet, time)
  else if (kind === 'shaker') playNoiseHit(outlet, time, SHAKER)
  else
    for (const { delaySec, decaySec } of CLAP_HITS)
      playNoiseHit(outlet, time + delaySec, { ...CLAP, decaySec })
}
