import type { TwinLevel } from '@tuvo/lessons'
import { type GameEnv, octaveSteps, useGamePlayer, useSoundCheck } from '../../kit'

const CARD_SEC = 0.75

export interface TwinRoundProps {
  env: GameEnv
  level: TwinLevel
  seed: number
}

/** Sounds a card: a stone in the low or in the high octave. */
export function useTwinSound(env: GameEnv) {
  const player = useGamePlayer(env)
  const sound = useSoundCheck()
  const hear = (degree: number, isHigh: boolean, tag: string, onHeard?: () => void) =>
    sound.whenSounding(() => {
      const low = player.pitchOf(degree)
      if (low === undefined) return
      const p = isHigh ? low + octaveSteps(env.system) : low
      player.play([{ p, at: 0, dur: CARD_SEC, tag }])
      onHeard?.()
    })
  return { player, hear, isSilent: sound.isSilent }
}
