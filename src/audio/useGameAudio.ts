import {
  type DrumKind,
  type PiecePlaybackOptions,
  playPiece,
  stepSecondsFor,
  type VisualStep,
} from '@tuvo/dsp'
import { type Piece, playOrder } from '@tuvo/kiremo'
import type { PitchSystemId } from '@tuvo/theory'
import { useState } from 'react'
import { type Loop, playLoop } from './loop'
import {
  lengthOf,
  PLAY_LEAD_SEC,
  type SoundPlayer,
  type TimedSound,
  type TouchOptions,
} from './player'
import { AUDIO_WAIT_MS, whenReady } from './unlock'
import { useSoundPlayer } from './useSoundPlayer'

export interface PitchItem {
  p: number
  /** Seconds from the beginning of the list. */
  offsetSec: number
  durationSec: number
}

export interface PlayPitchesCallbacks {
  onStep?: (index: number) => void
  onEnd?: (heard: boolean) => void
}

export interface PlayOptions extends PlayPitchesCallbacks {
  /** Learns the page's time, in milliseconds, at which second 0 is heard. */
  onBegin?: (zeroMs: number) => void
  /** Makes a playback last longer than its sounds. */
  lengthSec?: number
}

export interface PerformOptions {
  /** Drums that beat where groups begin. */
  hasBeat?: boolean
  onStep?: (step: VisualStep) => void
  onEnd?: (heard: boolean) => void
}

/** One playback at a time: a new one stops the one before, which then reports nothing. */
export interface GameAudio {
  /** Plays notes and drums. Where nothing can sound, it takes the same time in silence. */
  play(sounds: readonly TimedSound[], system: PitchSystemId, options?: PlayOptions): void
  /** Plays a tune that has to be heard: where nothing can sound, it ends at once. */
  playPitches(items: PitchItem[], system: PitchSystemId, callbacks?: PlayPitchesCallbacks): void
  /** Plays the piece's current section once, with the click. */
  playPieceOnce(piece: Piece, onEnd?: (heard: boolean) => void): void
  /** Plays all sections of the piece in their order, for listeners: without the click. */
  performPiece(piece: Piece, options?: PerformOptions): void
  /** Plays steps again and again until something else plays, or the page is hidden. */
  loop(system: PitchSystemId, loop: Loop): void
  /** What the child touches sounds at once, and nothing cuts it. */
  preview(p: number, system: PitchSystemId, options?: TouchOptions): void
  drum(kind: DrumKind): void
  /** A note that lasts until the answered function is called. */
  hold(p: number, system: PitchSystemId, vel?: number): () => void
  isPlaying(): boolean
  stop(): void
}

function playSounds(
  player: SoundPlayer,
  sounds: readonly TimedSound[],
  system: PitchSystemId,
  {
    onBegin,
    onStep,
    onEnd,
    lengthSec = lengthOf(sounds),
    mustBeHeard = false,
  }: PlayOptions & {
    mustBeHeard?: boolean
  },
): void {
  const guard = player.watch(AUDIO_WAIT_MS / 1000 + PLAY_LEAD_SEC + lengthSec, onEnd)
  whenReady((isHeard) => {
    if (!player.isCurrent(guard)) return
    if (!isHeard && mustBeHeard) return guard.fail()
    player.begin()
    onBegin?.(player.zeroMs)
    if (isHeard) player.sound(sounds, system, onStep)
    else player.follow(sounds, onStep)
    player.at(lengthSec, guard.end)
  })
}

function playSections(
  player: SoundPlayer,
  piece: Piece,
  options: Omit<PiecePlaybackOptions, 'getPiece' | 'onEnd'>,
  onEnd?: (heard: boolean) => void,
): void {
  const count = options.mode === 'once' ? 1 : playOrder(piece).length
  const guard = player.watch(count * piece.time.cycleSteps * stepSecondsFor(piece) + 0.1, onEnd)
  const synth = player.instruments?.synth
  if (!synth) {
    guard.fail()
    return
  }
  const playback = playPiece(synth, { ...options, getPiece: () => piece, onEnd: guard.end })
  player.onHalt(playback.stop)
}

function makeGameAudio(player: SoundPlayer): GameAudio {
  let isLooping = false
  return {
    play: (sounds, system, options = {}) => playSounds(player, sounds, system, options),
    playPitches(items, system, callbacks) {
      const sounds = items.map(({ p, offsetSec, durationSec }) => ({
        p,
        at: offsetSec,
        dur: durationSec,
      }))
      playSounds(player, sounds, system, { ...callbacks, mustBeHeard: true })
    },
    playPieceOnce: (piece, onEnd) => playSections(player, piece, { mode: 'once' }, onEnd),
    performPiece(piece, { hasBeat = false, onStep, onEnd } = {}) {
      const isClickEnabled = () => hasBeat
      const options = { mode: 'sequence', hasDrums: true, isClickEnabled, onStep } as const
      playSections(player, piece, options, onEnd)
    },
    loop(system, loop) {
      const onStop = () => {
        isLooping = false
        loop.onStop?.()
      }
      playLoop(player, system, { ...loop, onStop })
      isLooping = true
    },
    preview: (p, system, options) => player.touch(p, system, options),
    drum: (kind) => player.touchDrum(kind),
    hold: (p, system, vel) => player.hold(p, system, vel),
    isPlaying: () => isLooping || player.isPlaying,
    stop: () => player.stop(),
  }
}

/**
 * The sound of a lesson step, a game or a viewer. A screen that plays sounds over a tune needs a
 * second one for them, as they would stop the tune.
 */
export function useGameAudio(): GameAudio {
  const player = useSoundPlayer()
  const [audio] = useState(() => makeGameAudio(player))
  return audio
}
