import { type DegreeNote, type SwapLevel, toDegreeNote } from '@tuvo/lessons'

export type SwapRole = 'bass' | 'melody'

export const swapRoleOrder = ({ first }: SwapLevel): [SwapRole, SwapRole] =>
  first === 'melody' ? ['melody', 'bass'] : ['bass', 'melody']

export const swapPartNotes = (level: SwapLevel, role: SwapRole): DegreeNote[] =>
  role === 'bass' ? level.bass : level.melody.map(toDegreeNote)

/** When each note of a part is to be played. */
export function swapTargets(notes: readonly DegreeNote[], stepMs: number) {
  let steps = 0
  return notes.map(({ d, len }) => {
    const target = { ms: Math.round(steps * stepMs), d, len }
    steps += len
    return target
  })
}
