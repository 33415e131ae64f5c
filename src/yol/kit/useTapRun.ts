import { useRef, useState } from 'react'
import { mouseClicks, touchMs } from '../../platform'
import {
  matchTapsByDegree,
  meantTaps,
  type PlayedTap,
  type TapMatch,
  type TimedDegree,
} from './taps'
import type { GameEnv } from './types'
import type { GamePlayer, GameSound } from './useGamePlayer'
import { useOneShot } from './useOneShot'
import { useSeenTime } from './useSeenTime'

/** After the last sound a run still waits for a late finger. */
const GRACE_SEC = 0.4

type RunPhase = 'idle' | 'count' | 'run' | 'result'

interface TapRunOptions {
  player: GamePlayer
  beatSec: number
  /** How many beats are counted before the run. */
  countIn?: number
  /** What a beat of the count sounds like; a clap unless the game says otherwise. */
  countSound?: (beat: number) => Omit<GameSound, 'at'>
  /** How long the run lasts after its zero. */
  lengthSec: number
  /** How far from its time a touch may lie where the run is judged. */
  windowMs: number
  /** How long before the zero a touch already counts; the window unless the game judges the count too. */
  earlyMs?: number
  /** What sounds meanwhile, from the zero on. */
  sounds: () => readonly GameSound[]
  /**
   * How much touches are worth. By this, double taps are told from quick notes: see `meantTaps`.
   */
  worthOf: (taps: readonly PlayedTap[]) => number
  /** Runs once, when the run is over. */
  onJudge: (taps: readonly PlayedTap[]) => void
}

const CLAP = { drum: 'clap', dur: 0.2 } as const

/**
 * A run in time: it counts in, notes when each touch came after its zero, and is judged once. The
 * zero is known only when the sound really runs; without any sound the page's clock counts.
 */
export function useTapRun(env: GameEnv, options: TapRunOptions) {
  const { player, beatSec, countIn = 4, countSound = () => CLAP, lengthSec } = options
  const { windowMs, earlyMs = windowMs } = options
  const { leadMs } = useSeenTime(windowMs)
  const [phase, setPhase] = useState<RunPhase>('idle')
  const [taps, setTaps] = useState<readonly PlayedTap[]>([])
  const [zeroMs, setZeroMs] = useState<number>()
  /** The taps and the zero of this run. The late end of an earlier run must not judge them. */
  const run = useRef<{ taps: PlayedTap[]; zeroMs?: number }>(undefined)
  const countSec = countIn * beatSec

  const judge = (judged: NonNullable<typeof run.current>) => {
    if (run.current !== judged) return
    run.current = undefined
    setPhase('result')
    options.onJudge(meantTaps(judged.taps, options.worthOf))
  }

  /**
   * Ends the run without judging it: when it is won already, was cut short, or gives way to
   * another.
   */
  const end = (next: 'idle' | 'result' = 'idle') => {
    run.current = undefined
    player.stop()
    setPhase(next)
    if (next === 'result') return
    setTaps([])
    setZeroMs(undefined)
  }

  const start = () => {
    const started: NonNullable<typeof run.current> = { taps: [] }
    run.current = started
    setTaps([])
    setZeroMs(undefined)
    setPhase('count')
    const count = Array.from(
      { length: countIn },
      (_, beat) => ({ ...countSound(beat), at: beat * beatSec }) as GameSound,
    )
    const sounds = options.sounds().map((sound) => ({ ...sound, at: countSec + sound.at }))
    player.play([...count, ...sounds], {
      lengthSec: countSec + lengthSec + windowMs / 1000 + GRACE_SEC,
      leadMs,
      onBegin(heardMs) {
        started.zeroMs = heardMs + countSec * 1000
        setZeroMs(started.zeroMs)
      },
      onEnd: () => judge(started),
      onCut() {
        if (run.current === started) end()
      },
    })
  }

  const isCounting = phase === 'count' && zeroMs !== undefined
  const beginRun = () => setPhase((now) => (now === 'count' ? 'run' : now))
  const untilRunMs = isCounting ? zeroMs - leadMs - performance.now() : undefined
  useOneShot(untilRunMs && Math.max(0, untilRunMs), beginRun, zeroMs)

  /**
   * Notes a touch, and answers all touches of the run. None counts before the zero is known, or
   * long before it.
   */
  const tap = (d: number, isLoud?: boolean) => {
    const current = run.current
    if (current?.zeroMs === undefined || env.isDone) return []
    const ms = Math.round(touchMs() - current.zeroMs)
    if (ms < -earlyMs) return []
    current.taps.push({ ms, d, isLoud, clicks: mouseClicks() })
    setTaps([...current.taps])
    return meantTaps(current.taps, options.worthOf)
  }

  return {
    phase,
    isLive: phase === 'count' || phase === 'run',
    taps: meantTaps(taps, options.worthOf),
    start,
    tap,
    /** What the run shows now, in milliseconds from its zero; nothing while it has none. */
    shownMs: () => (zeroMs === undefined ? undefined : performance.now() - zeroMs + leadMs),
    /** How much earlier than their time sounds are shown, where they can't be seen coming. */
    leadMs,
    /** The page's time at which the run begins. */
    zeroMs,
    end,
  }
}

export type TapRun = ReturnType<typeof useTapRun>

interface StoneRunOptions extends Omit<TapRunOptions, 'worthOf' | 'onJudge'> {
  /** The sounds of the run, each to be touched on its pad. */
  targets: readonly TimedDegree[]
  /** Called with the match, and with the touches and the window that it was made from. */
  onJudge: (match: TapMatch, taps: readonly PlayedTap[], windowMs: number) => void
}

/** A run in time along a row of stones. */
export function useStoneRun(env: GameEnv, { targets, onJudge, ...options }: StoneRunOptions) {
  const { windowMs } = useSeenTime(options.windowMs)
  const matchOf = (taps: readonly PlayedTap[]) => matchTapsByDegree(targets, taps, windowMs)
  const run = useTapRun(env, {
    ...options,
    windowMs,
    worthOf(taps) {
      const { hits, extras } = matchOf(taps)
      return hits - extras
    },
    onJudge: (taps) => onJudge(matchOf(taps), taps, windowMs),
  })
  return {
    ...run,
    match: matchOf(run.taps),
    /** What tests may know of it: when it began, and what is to be met when. */
    facts: { zero: run.zeroMs, targets: targets.map(({ ms, d }) => `${ms}:${d}`).join() },
  }
}
