import type { GroupLevel } from '@tuvo/lessons'
import { groupStarts } from '@tuvo/theory'
import { useState } from 'react'
import { wasCutShort } from '../../../audio'
import { type GameEnv, type GameSound, useGamePlayer } from '../../kit'
import { beadsOf } from './rules'

const FASTEST_SEC = 0.22
const SLOWEST_SEC = 0.42
/** How long a solved round is seen before the next one. */
export const SOLVED_MS = 700

export interface GroupRoundProps {
  env: GameEnv
  level: GroupLevel
  target: readonly number[]
  seed: number
}

/** Sounds a string: a shaker on each bead, and a drum with it where a basket begins. */
export function useBeadSound(env: GameEnv) {
  const player = useGamePlayer(env)
  const [isSilent, setIsSilent] = useState(false)
  const [string, setString] = useState(0)
  const stepSec = Math.min(SLOWEST_SEC, Math.max(FASTEST_SEC, env.stepSec))

  const play = (groups: readonly number[], onEnd?: (heard: boolean) => void, which = 0) => {
    const starts = groupStarts({ grouping: [...groups] })
    const sounds = Array.from({ length: beadsOf(groups) }, (_, bead): GameSound[] => {
      const time = { at: bead * stepSec, dur: stepSec }
      const shake = { drum: 'shaker' as const, ...time, tag: bead }
      return starts.includes(bead) ? [{ drum: 'kick', ...time }, shake] : [shake]
    })
    setString(which)
    setIsSilent(false)
    player.play(sounds.flat(), (heard) => {
      setIsSilent(!heard && !wasCutShort(heard))
      onEnd?.(heard)
    })
  }
  return {
    player,
    play,
    /** The last string could not be heard. */
    isSilent,
    /** Which string sounds now. */
    playing: player.isPlaying ? string : undefined,
  }
}
