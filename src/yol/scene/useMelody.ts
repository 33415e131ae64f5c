import { type GameNote, toDegreeNote } from '@tuvo/lessons'
import { useState } from 'react'
import type { GameEnv } from '../kit/types'
import { useAutoPlayOnce } from '../kit/useAutoPlayOnce'
import { useHearing } from '../kit/useHearing'
import { useLitMelody } from '../kit/useLitMelody'

/** The time for each stone when single stones are shown one after the other. */
const STONE_SEC = 0.7

interface MelodyOptions {
  env: GameEnv
  melody: GameNote[] | undefined
  /** The seconds of a grid square; the step's own unless given. */
  stepSec?: number
  /** Hearing the melody is the whole task. */
  isTask?: boolean
  /** The child has begun to play: nothing starts by itself any more. */
  isTouched?: boolean
  /** The melody ended; it was heard, or tried often enough. */
  onHeard?: () => void
}

/** The tune of a step, with its stones lit as they sound. */
export function useMelody(options: MelodyOptions) {
  const { env, melody, isTask = false, isTouched = false, onHeard } = options
  const { stepSec = env.stepSec } = options
  const { audio, rows, system, ctl } = env
  const { litIndex, play } = useLitMelody(audio, rows, system)
  const [playing, setPlaying] = useState<{ source: 'melody' | 'stones'; stones: GameNote[] }>()
  const [hasPlayed, setHasPlayed] = useState(false)
  const hearing = useHearing()

  const playMelody = (marksDone = isTask) => {
    if (!melody) return
    setHasPlayed(true)
    ctl.silenceReader()
    setPlaying({ source: 'melody', stones: melody })
    ctl.playing(true)
    play(melody, stepSec, (heard) => {
      setPlaying(undefined)
      ctl.playing(false)
      if (!hearing.counts(heard)) return
      if (marksDone) ctl.done()
      onHeard?.()
    })
  }

  const playStones = (degrees: number[]) => {
    const stones = degrees.map((d) => ({ d, len: 1 }))
    ctl.silenceReader()
    setPlaying({ source: 'stones', stones })
    ctl.playing(true)
    play(stones, STONE_SEC, () => {
      setPlaying(undefined)
      ctl.playing(false)
    })
  }

  const isBusy = playing !== undefined || isTouched
  const needsTap = useAutoPlayOnce(env.autoPlayMs, !melody || hasPlayed || isBusy, () =>
    playMelody(),
  )
  const litStone = playing?.stones[litIndex]
  return {
    playMelody,
    playStones,
    isPlaying: playing !== undefined,
    /** The place in the melody's strip. */
    litIndex: playing?.source === 'melody' ? litIndex : -1,
    /** The pad that sounds now. */
    litDegree: litStone === undefined ? undefined : toDegreeNote(litStone).d,
    hearingNote: hearing.note,
    needsTap,
  }
}

export type Melody = ReturnType<typeof useMelody>
