import { rowForDegree } from './stones'
import type { GameEnv } from './types'
import { playbackEndGuard, useGameTimers } from './useGameTimers'

/** A stone that sounds at its time, in seconds; one without a row is silent. */
export interface DegreeEvent {
  d: number
  at: number
  dur: number
}

interface PlayCallbacks {
  /** With the event's place in the list. */
  onStep?: (index: number) => void
  onEnd?: () => void
}

/** Plays short lists of stones through the step's sound, and tells the player meanwhile. */
export function useGamePlayer({ audio, rows, system, ctl }: GameEnv) {
  const timers = useGameTimers()
  const play = (events: DegreeEvent[], { onStep, onEnd }: PlayCallbacks = {}) => {
    const sounding = events.flatMap(({ d, at, dur }, index) => {
      const row = rowForDegree(rows, d)
      return row ? [{ index, item: { p: row.p, offsetSec: at, durationSec: dur } }] : []
    })
    timers.clear()
    ctl.silenceReader()
    ctl.playing(true)
    const length = Math.max(0, ...events.map(({ at, dur }) => at + dur))
    const end = playbackEndGuard(timers, length, () => {
      ctl.playing(false)
      onEnd?.()
    })
    if (sounding.length === 0) return end()
    audio.playPitches(
      sounding.map(({ item }) => item),
      system,
      { onStep: (n) => onStep?.(sounding[n]?.index ?? -1), onEnd: end },
    )
  }
  return { play, timers }
}
