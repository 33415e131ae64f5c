import type { DegreeNote } from '@tuvo/lessons'
import { type GameSound, notesToEvents } from '../../kit'
import type { ModeRoundProps } from './ModeGame'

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
