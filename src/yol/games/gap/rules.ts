import type { DegreeNote, Random } from '@tuvo/lessons'
import { type Slots, shuffle } from '../../kit'

/** The stones to choose from: each sound once, whatever it belongs to. */
export function gapCandidates(
  missing: readonly number[],
  distractors: readonly number[],
  random?: Random,
): number[] {
  return shuffle([...new Set([...missing, ...distractors])], random)
}

/** The tune as the child has it: open holes keep what belongs there. */
export function applyFills(
  tune: readonly DegreeNote[],
  holes: readonly number[],
  fills: Slots<number>,
): DegreeNote[] {
  return tune.map((note, index) => ({ ...note, d: fills[holes.indexOf(index)] ?? note.d }))
}

/** Takes out the wrong stones that were judged, not what the child has laid since. */
export function dropWrongFills(
  fills: Slots<number>,
  judged: Slots<number>,
  missing: readonly number[],
): Slots<number> {
  return fills.map((degree, hole) =>
    degree !== missing[hole] && degree === judged[hole] ? undefined : degree,
  )
}
