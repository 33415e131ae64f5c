import type { DegreeNote } from '@tuvo/lessons'
import { type GameEnv, type GameSound, notesToEvents } from '../../kit'
import type { ModeTune } from './rules'

export interface ModeRoundProps {
  env: GameEnv
  tune: ModeTune
  /** What a stone sounds like in the bright and in the sad version. */
  pitchOf: (degree: number, isSad: boolean) => number | undefined
}

/** A tune in its bright or sad version; a stone without a pitch keeps its time in silence. */
export function versionSounds(
  notes: readonly DegreeNote[],
  isSad: boolean,
  { env, pitchOf }: Pick<ModeRoundProps, 'env' | 'pitchOf'>,
): GameSound[] {
  return notesToEvents(notes, env.stepSec).flatMap(({ d, at, dur, tag }): GameSound[] => {
    const p = d === 0 ? undefined : pitchOf(d, isSad)
    return p === undefined ? [] : [{ p, at, dur, tag }]
  })
}
