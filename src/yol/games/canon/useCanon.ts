import type { DegreeNote } from '@tuvo/lessons'
import { type GameEnv, octaveSteps, useGamePlayer } from '../../kit'
import { canonSounds, type Register } from './rules'

/** Plays a tune together with its echo. */
export function useCanon(env: GameEnv, notes: readonly DegreeNote[], follower: Register) {
  const player = useGamePlayer(env)
  const soundsAt = (offset: number) =>
    canonSounds({
      notes,
      offset,
      follower,
      squareSec: env.stepSec,
      octave: octaveSteps(env.system),
      pitchOf: player.pitchOf,
    })
  return { player, soundsAt }
}
