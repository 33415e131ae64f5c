import {
  type AudioGraph,
  type DrumKind,
  getAudioGraph,
  isAudioRunning,
  resumeAudio,
  Synth,
  type SynthVoice,
} from '@tuvo/dsp'
import type { PitchSystemId } from '@tuvo/theory'
import { audioToPageMs } from './clock'
import { guardPlay, type PlayGuardHandle } from './guard'
import { currentVolume } from './volume'

/** A playback begins this long after its call, so that its first sound is in time too. */
export const PLAY_LEAD_SEC = 0.08
export const PREVIEW_SEC = 0.25
const LAST_TOUCH_MS = 400

/** A note or a drum hit, counted in seconds from the beginning of its playback. */
export type TimedSound = { at: number; dur: number; vel?: number } & (
  | { p: number; drum?: undefined }
  | { drum: DrumKind; p?: number }
)

export interface TouchOptions {
  /** Lets the sound begin later, for several stones that one touch sets off. */
  delaySec?: number
  dur?: number
  vel?: number
}

interface Instruments {
  graph: AudioGraph
  /** What is played back; Stop silences all of it. */
  synth: Synth
  /** Plays what the child touches, so that no playback cuts it short. */
  touches: Synth
  /** Both sound through it, so that this player can be muted alone. */
  outlet: GainNode
}

function takeInstruments(): Instruments | null {
  const graph = getAudioGraph()
  if (!graph) return null
  graph.setMasterGain(currentVolume())
  const outlet = graph.ctx.createGain()
  outlet.connect(graph.master)
  const ownGraph = { ...graph, voiceBus: outlet, clickBus: outlet }
  return { graph, synth: new Synth(ownGraph), touches: new Synth(ownGraph), outlet }
}

export function lengthOf(sounds: readonly { at: number; dur: number }[]): number {
  return Math.max(0, ...sounds.map(({ at, dur }) => at + dur))
}

/**
 * Plays timed sounds for one screen, one playback at a time, and reports the end of each just once.
 * The audio clock times the sounds; page timers only report them.
 */
export class SoundPlayer {
  private taken: Instruments | null = null
  private isMuted = false
  private guard: PlayGuardHandle | null = null
  private readonly pending = new Set<() => void>()
  private beginning = { audioSec: 0, pageMs: 0, isOnAudioClock: false }

  /** Null where the platform has no sound. */
  get instruments(): Instruments | null {
    if (!this.taken) {
      this.taken = takeInstruments()
      this.mute(this.isMuted)
    }
    // A call or another app may have put the sound to sleep since the last play.
    if (this.taken) resumeAudio(this.taken.graph)
    return this.taken
  }

  /** Silences this player alone, or lets it sound again. */
  mute(isMuted: boolean): void {
    this.isMuted = isMuted
    if (this.taken) this.taken.outlet.gain.value = isMuted ? 0 : 1
  }

  get isAudible(): boolean {
    return this.taken !== null && isAudioRunning(this.taken.graph.ctx)
  }

  /** Stops what plays and guards a new playback of this length; `onEnd` learns whether it was heard. */
  watch(seconds: number, onEnd?: (heard: boolean) => void): PlayGuardHandle {
    this.stop()
    const guard = guardPlay(
      seconds,
      (heard) => {
        if (this.isCurrent(guard)) this.guard = null
        onEnd?.(heard)
      },
      { halt: () => this.halt(), audible: () => this.isAudible },
    )
    this.guard = guard
    return guard
  }

  isCurrent(guard: PlayGuardHandle): boolean {
    return this.guard === guard
  }

  /** Sets the beginning from which `sound` and `at` count, and answers its time on the audio clock. */
  begin(leadSec = PLAY_LEAD_SEC): number {
    const now = this.instruments?.graph.ctx.currentTime ?? 0
    this.beginning = {
      audioSec: now + leadSec,
      pageMs: performance.now() + leadSec * 1000,
      isOnAudioClock: this.isAudible,
    }
    return this.beginning.audioSec
  }

  /** The page's time, in milliseconds, at which the beginning is heard. */
  get zeroMs(): number {
    const { audioSec, pageMs, isOnAudioClock } = this.beginning
    if (!this.taken || !isOnAudioClock) return pageMs
    return audioToPageMs(audioSec, this.taken.graph.ctx.currentTime)
  }

  /** The seconds since the beginning. */
  get nowSec(): number {
    return -this.millisecondsUntil(0) / 1000
  }

  get isPlaying(): boolean {
    return this.guard !== null
  }

  /** Schedules sounds; `onStep` gets the place in the list of each as it begins. */
  sound(
    sounds: readonly TimedSound[],
    system: PitchSystemId,
    onStep?: (index: number) => void,
  ): void {
    const synth = this.instruments?.synth
    sounds.forEach(({ at, dur, vel, p, drum }) => {
      const time = this.beginning.audioSec + at
      if (drum) synth?.triggerDrum(drum, time)
      else synth?.triggerPitch(p, system, time, dur, vel)
    })
    this.follow(sounds, onStep)
  }

  /** Reports sounds at their time without making them. */
  follow(sounds: readonly TimedSound[], onStep?: (index: number) => void): void {
    if (onStep) sounds.forEach(({ at }, index) => void this.at(at, () => onStep(index)))
  }

  /** Runs an action when the playback reaches this second, unless it is halted before. */
  at(seconds: number, action: () => void): void {
    const cancel = () => clearTimeout(timer)
    const timer = setTimeout(() => {
      this.pending.delete(cancel)
      action()
    }, this.millisecondsUntil(seconds))
    this.pending.add(cancel)
  }

  /** Runs once when the playback is halted: for what has a timer of its own. */
  onHalt(cancel: () => void): void {
    this.pending.add(cancel)
  }

  /** Silences the playback; its guard still reports. */
  halt(): void {
    for (const cancel of this.pending) cancel()
    this.pending.clear()
    this.taken?.synth.silence()
  }

  /** Silences the playback and drops its report. */
  stop(): void {
    this.guard?.cancel()
    this.guard = null
    this.halt()
  }

  /** One note of the child's own; no playback cuts it. */
  touch(p: number, system: PitchSystemId, options: TouchOptions = {}): void {
    const { delaySec = 0, dur = PREVIEW_SEC, vel } = options
    const touches = this.instruments?.touches
    touches?.triggerPitch(p, system, touches.graph.ctx.currentTime + delaySec, dur, vel)
  }

  /** A note of the child's own that lasts until the answered function is called. */
  hold(p: number, system: PitchSystemId, vel?: number): () => void {
    const voice = this.instruments?.touches.triggerPitch(p, system, undefined, undefined, vel)
    return () => this.releaseTouch(voice)
  }

  touchDrum(kind: DrumKind): void {
    this.instruments?.touches.triggerDrum(kind)
  }

  /** Ends a note that lasts as long as the finger. */
  releaseTouch(voice: SynthVoice | undefined): void {
    // The very first touch may wake the sound only when the finger leaves. The note then sounds a
    // little longer, so that it is heard at all.
    const end = voice && !this.isAudible ? voice.startedAt + PREVIEW_SEC : undefined
    this.taken?.touches.releaseVoice(voice, end)
  }

  /** Silences all that the child touched. */
  releaseTouches(): void {
    this.taken?.touches.silence()
  }

  /** Gives way to something that must be heard now: what plays counts as not heard. */
  interrupt(): void {
    const guard = this.guard
    this.halt()
    guard?.fail()
  }

  /** Stops for a screen that goes away, but lets the child's last touch ring out. */
  leave(): void {
    this.stop()
    setTimeout(() => this.releaseTouches(), LAST_TOUCH_MS)
  }

  private millisecondsUntil(seconds: number): number {
    const { audioSec, pageMs, isOnAudioClock } = this.beginning
    // The audio clock may lag behind the page's. A playback that began in silence keeps to the
    // page's.
    if (this.taken && isOnAudioClock)
      return (audioSec + seconds - this.taken.graph.ctx.currentTime) * 1000
    return pageMs + seconds * 1000 - performance.now()
  }
}
