import type { DrumKind } from '@tuvo/dsp'
import type { Piece } from '@tuvo/kiremo'
import { useEffect, useRef, useState } from 'react'
import {
  lengthOf,
  type PerformOptions,
  type TimedSound,
  type TouchOptions,
  wasCutShort,
} from '../../audio'
import { rowForDegree } from './stones'
import type { GameEnv } from './types'
import { useGameTimers } from './useGameTimers'
import { useStable } from './useStable'

/** Names a sound within its playback, so that its stone lights up with it. */
export type SoundTag = string | number

/** A stone, a pitch or a drum, in seconds from the beginning of the playback. */
export type GameSound = { at: number; dur: number; vel?: number; tag?: SoundTag } & (
  | { d: number; p?: undefined; drum?: undefined }
  | { p: number; d?: undefined; drum?: undefined }
  | { drum: DrumKind; d?: undefined; p?: undefined }
)

interface PlaybackOptions {
  /** Learns the page's time, in milliseconds, at which second 0 is heard. */
  onBegin?: (zeroMs: number) => void
  onEnd?: (heard: boolean) => void
  /**
   * Called instead of `onEnd` when the playback was cut short, as Zunu began to read or the page
   * was left. For games that judge at the end.
   */
  onCut?: () => void
  /** For a playback that goes on after its last sound. */
  lengthSec?: number
  /** How much earlier than its sound each light comes. */
  leadMs?: number
}

type Sounding = TimedSound & { tag?: SoundTag }

/**
 * Plays all sounds of a game; each game on the screen has one. A playback replaces the one before,
 * is reported to the week's player, and always ends, even where nothing can be heard.
 */
export function useGamePlayer({ audio, rows, system, ctl }: GameEnv) {
  const [state, setState] = useState<'idle' | 'waiting' | 'playing'>('idle')
  const [lit, setLit] = useState<readonly SoundTag[]>([])
  const timers = useGameTimers()
  const isSounding = useRef(false)

  const tellPlaying = (isOn: boolean) => {
    isSounding.current = isOn
    ctl.playing(isOn)
  }
  const settle = () => {
    timers.clear()
    setState('idle')
    setLit([])
    if (isSounding.current) tellPlaying(false)
  }
  const pitchOf = (d: number) => rowForDegree(rows, d)?.p

  /** Rests, and stones that the level lacks, keep their time in silence. */
  const soundingOf = (sounds: readonly GameSound[]): Sounding[] =>
    sounds.flatMap((sound) => {
      const { d, at, dur, vel, tag } = sound
      if (d === undefined) return [sound]
      const p = d === 0 ? undefined : pitchOf(d)
      return p === undefined ? [] : [{ p, at, dur, vel, tag }]
    })
  const light = ({ tag, dur }: Sounding) => {
    if (tag === undefined) return
    setLit((tags) => [...tags, tag])
    timers.later(() => setLit((tags) => withoutFirst(tags, tag)), dur * 1000)
  }

  const begin = () => {
    timers.clear()
    setLit([])
    setState('playing')
    ctl.silenceReader()
    tellPlaying(true)
  }
  const play = (
    sounds: readonly GameSound[],
    end: PlaybackOptions | ((heard: boolean) => void) = {},
  ) => {
    const options = typeof end === 'function' ? { onEnd: end } : end
    const { onBegin, onEnd, onCut, lengthSec, leadMs = 0 } = options
    const sounding = soundingOf(sounds)
    begin()
    audio.play(sounding, system, {
      lengthSec: lengthSec ?? lengthOf(sounds),
      onBegin(zeroMs) {
        onBegin?.(zeroMs)
        if (leadMs === 0) return
        const firstMs = zeroMs - leadMs - performance.now()
        for (const sound of sounding) timers.later(() => light(sound), firstMs + sound.at * 1000)
      },
      onStep: leadMs === 0 ? (index) => light(sounding[index]) : undefined,
      onEnd: (heard) => {
        settle()
        if (onCut && wasCutShort(heard)) onCut()
        else onEnd?.(heard)
      },
    })
  }
  /** Plays something that the child has to hear. If it was cut short, `onHeard` isn't called. */
  const hear = (sounds: readonly GameSound[], onHeard: () => void) =>
    play(sounds, { onEnd: onHeard, onCut: () => {} })
  /** A saved piece, with all its sections, as it sounds where it was made. */
  const playPiece = (piece: Piece, { onEnd, ...options }: PerformOptions) => {
    begin()
    audio.performPiece(piece, {
      ...options,
      onEnd(heard) {
        settle()
        onEnd?.(heard)
      },
    })
  }
  const stop = () => {
    audio.stop()
    settle()
  }
  /** Does something after a pause of silence, unless anything plays before. */
  const soon = (action: () => void, ms: number) => {
    if (isSounding.current) stop()
    timers.clear()
    setState('waiting')
    timers.later(() => {
      setState('idle')
      action()
    }, ms)
  }

  /** Also ends waiting: a game that is shown again would otherwise wait for ever. */
  const leave = useStable(() => (isSounding.current ? stop() : settle()))
  useEffect(() => leave, [leave])

  return {
    play,
    hear,
    playPiece,
    stop,
    soon,
    isPlaying: state === 'playing',
    /** Something is about to happen after `soon`. */
    isWaiting: state === 'waiting',
    isLit: (tag: SoundTag) => lit.includes(tag),
    pitchOf,
    /** A stone that the child touches: it sounds at once, and no playback cuts it. */
    touch(d: number, options?: TouchOptions) {
      const p = pitchOf(d)
      if (p !== undefined) audio.preview(p, system, options)
    },
    touchPitch: (p: number, options?: TouchOptions) => audio.preview(p, system, options),
    /** A note as long as the finger: it ends when the answered function is called. */
    hold(d: number, vel?: number): () => void {
      const p = pitchOf(d)
      return p === undefined ? () => {} : audio.hold(p, system, vel)
    },
    drum: (kind: DrumKind) => audio.drum(kind),
  }
}

export type GamePlayer = ReturnType<typeof useGamePlayer>

function withoutFirst<Entry>(list: readonly Entry[], entry: Entry): Entry[] {
  const at = list.indexOf(entry)
  return list.filter((_, index) => index !== at)
}
