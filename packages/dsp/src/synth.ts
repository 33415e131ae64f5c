import { DEFAULT_VELOCITY } from '@tuvo/kiremo'
import type { PitchSystemId } from '@tuvo/theory'
import { connectInRow } from './connect'
import { type DrumKind, playDrumHit, strikeGain } from './drums'
import type { AudioGraph } from './graph'
import { Outlet, SOURCE_TAIL_SEC } from './outlet'
import {
  DECAY_END_SEC,
  ENVELOPE_FLOOR,
  envelopeAt,
  hertzOf,
  MIN_ATTACK_SEC,
  OCTAVE_PARTIAL_GAIN,
  RELEASE_SEC,
  VOICE_ATTACK_SEC,
  type VoiceLevels,
  voiceLevels,
} from './voice'

export const MAX_VOICES = 16
export const CLICK_PEAK_GAIN = 1.611283
export const CLICK_ACCENT_PEAK_GAIN = 1.428333
export const CLICK_DECAY_SEC = 0.045

export interface SynthVoice {
  id: number
  hz: number
  startedAt: number
  levels: VoiceLevels
  envGain: GainNode
  /** The note itself, a triangle. */
  osc1: OscillatorNode
  /** A quiet sine one octave higher. */
  osc2: OscillatorNode
  /** True once its release is scheduled, also when that lies ahead. */
  released: boolean
}

/** The one instrument. All times are seconds on the audio clock; what lies in the past sounds now. */
export class Synth {
  readonly graph: AudioGraph<BaseAudioContext>
  /** The voices held until someone releases them, oldest first. */
  activeVoices: SynthVoice[] = []
  private nextVoiceId = 1
  private openOutlet: Outlet | null = null

  constructor(graph: AudioGraph<BaseAudioContext>) {
    this.graph = graph
  }

  getActiveVoiceCount(): number {
    return this.activeVoices.length
  }

  triggerFrequency(
    hz: number,
    time = this.now,
    duration?: number,
    velocity = DEFAULT_VELOCITY,
  ): SynthVoice {
    if (this.activeVoices.length >= MAX_VOICES) this.releaseVoice(this.activeVoices[0], time)
    const voice = this.startVoice(hz, Math.max(time, this.now), voiceLevels(velocity))
    this.activeVoices.push(voice)
    if (duration && duration > 0) this.releaseVoice(voice, voice.startedAt + duration)
    return voice
  }

  triggerPitch(
    p: number,
    system: PitchSystemId,
    time = this.now,
    duration?: number,
    velocity = DEFAULT_VELOCITY,
    cents = 0,
  ): SynthVoice {
    return this.triggerFrequency(hertzOf(p, system, cents), time, duration, velocity)
  }

  releaseVoice(voice: SynthVoice | undefined, time = this.now): void {
    if (!voice || voice.released) return
    voice.released = true
    this.activeVoices = this.activeVoices.filter((held) => held !== voice)

    const { startedAt, levels, envGain, osc1, osc2 } = voice
    const begin = Math.max(time, this.now, startedAt + MIN_ATTACK_SEC)
    const level = envelopeAt(begin - startedAt, levels.peak, levels.sustain)
    // Fixes the level first, so that it doesn't jump when the rest of the curve is cancelled.
    envGain.gain.exponentialRampToValueAtTime(level, begin)
    envGain.gain.cancelScheduledValues(begin + 1e-5)
    envGain.gain.exponentialRampToValueAtTime(ENVELOPE_FLOOR, begin + RELEASE_SEC)
    for (const source of [osc1, osc2]) source.stop(begin + RELEASE_SEC + SOURCE_TAIL_SEC)
  }

  /** Lets go of every held voice. Notes with a length sound on: to stop them too, `silence`. */
  releaseAll(time = this.now): void {
    for (const voice of [...this.activeVoices]) this.releaseVoice(voice, time)
  }

  triggerClick(time = this.now, accent = false): void {
    const start = Math.max(time, this.now)
    const peak = accent ? CLICK_ACCENT_PEAK_GAIN : CLICK_PEAK_GAIN
    const source = this.makeOscillator('triangle', accent ? 1320 : 880)
    const strike = strikeGain(this.graph.ctx, start, peak, CLICK_DECAY_SEC)
    connectInRow(source, strike, this.outlet.clicks)
    this.outlet.start(source, start, start + 0.05)
  }

  triggerDrum(kind: DrumKind, time = this.now): void {
    playDrumHit(this.outlet, kind, Math.max(time, this.now))
  }

  /** Stop: fades everything this synthesiser sounds and drops everything it has yet to begin. */
  silence(): void {
    for (const voice of this.activeVoices) voice.released = true
    this.activeVoices = []
    this.openOutlet?.close()
    this.openOutlet = null
  }

  private get now(): number {
    return this.graph.ctx.currentTime
  }

  private get outlet(): Outlet {
    this.openOutlet ??= new Outlet(this.graph)
    return this.openOutlet
  }

  private makeOscillator(type: OscillatorType, hz: number): OscillatorNode {
    const source = this.graph.ctx.createOscillator()
    source.type = type
    source.frequency.value = hz
    return source
  }

  private startVoice(hz: number, startedAt: number, levels: VoiceLevels): SynthVoice {
    const { ctx } = this.graph
    const envGain = ctx.createGain()
    envGain.gain.setValueAtTime(ENVELOPE_FLOOR, startedAt)
    envGain.gain.exponentialRampToValueAtTime(levels.peak, startedAt + VOICE_ATTACK_SEC)
    envGain.gain.exponentialRampToValueAtTime(levels.sustain, startedAt + DECAY_END_SEC)
    envGain.connect(this.outlet.voices)

    const osc1 = this.makeOscillator('triangle', hz)
    osc1.connect(envGain)
    const osc2 = this.makeOscillator('sine', 2 * hz)
    const octave = ctx.createGain()
    octave.gain.value = OCTAVE_PARTIAL_GAIN
    connectInRow(osc2, octave, envGain)
    for (const source of [osc1, osc2]) this.outlet.start(source, startedAt)

    const id = this.nextVoiceId
    this.nextVoiceId += 1
    return { id, hz, startedAt, levels, envGain, osc1, osc2, released: false }
  }
}
