import { type DegreeNote, type GameNote, hasModeDegree, toDegreeNote } from '@tuvo/lessons'
import type { GameConfig } from '../../kit'

type ModeLevel = NonNullable<GameConfig<'mode'>['levels']>[number]

/** How many squares a bare stone lasts. */
const PACES = { slow: 3, normal: 2, fast: 1 }
const LONGEST_OWN = 16

export interface ModeTune {
  notes: DegreeNote[]
  /** Where the tune comes from: the level, the child, or the level because the child has none. */
  source: 'given' | 'own' | 'fallback'
}

export function modeTuneNotes({ tune, pace }: ModeLevel): DegreeNote[] {
  const squares = PACES[pace ?? 'normal']
  return tune.map((note: GameNote) => {
    const { d, len } = toDegreeNote(note)
    return { d, len: Math.max(1, Math.round((len * squares) / 2)) }
  })
}

/** The child's own tune, where turning it sad can be heard. */
function ownTuneNotes(timed: readonly (DegreeNote & { gap: number })[]): DegreeNote[] | undefined {
  const notes = timed.slice(0, LONGEST_OWN)
  if (!hasModeDegree(notes.map(({ d }) => d))) return undefined
  return notes.flatMap(({ d, len, gap }) => [...(gap > 0 ? [{ d: 0, len: gap }] : []), { d, len }])
}

export function pickModeTune(
  level: ModeLevel,
  own: readonly (DegreeNote & { gap: number })[] | undefined,
): ModeTune {
  const given = modeTuneNotes(level)
  if (!level.own) return { notes: given, source: 'given' }
  const notes = own && ownTuneNotes(own)
  return notes ? { notes, source: 'own' } : { notes: given, source: 'fallback' }
}
