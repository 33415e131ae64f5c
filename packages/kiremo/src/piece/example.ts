/*
 * Fills the current section with a ready tune. The tunes are written as scale degrees, so one
 * table serves any scale and tonic; `withExampleMelody` turns them into pitches and trims them to
 * the cycle.
 */
import { pitchOfDegree } from '@tuvo/theory'
import { emptySection } from './create'
import { DEFAULT_VELOCITY } from './edit'
import { notesInCycle } from './notes'
import type { Piece } from './types'

type ExampleNote = [degree: number, step: number, len: number]

const threeStones: ExampleNote[] = [
  [1, 0, 2],
  [3, 2, 2],
  [5, 4, 2],
  [1, 6, 2],
]
const nineSteps: ExampleNote[] = [
  [1, 0, 2],
  [3, 2, 2],
  [2, 4, 2],
  [1, 6, 3],
]
const sixteenSteps: ExampleNote[] = [
  [1, 0, 2],
  [3, 2, 2],
  [5, 4, 2],
  [3, 6, 2],
  [4, 8, 2],
  [2, 10, 2],
  [1, 12, 4],
]
const anySteps: ExampleNote[] = [
  [1, 0, 1],
  [2, 1, 1],
  [3, 2, 2],
  [5, 4, 1],
  [4, 5, 1],
  [1, 6, 2],
]

/**
 * The level decides before the cycle, so 'kutu' gets its three degrees even in 9 or 16 steps.
 */
function exampleFor(piece: Piece): ExampleNote[] {
  if (piece.level === 'kutu') return threeStones
  if (piece.time.cycleSteps === 9) return nineSteps
  return piece.time.cycleSteps === 16 ? sixteenSteps : anySteps
}

/** Replaces the current section's melody by a small tune that fits the level and the cycle. */
export function withExampleMelody(piece: Piece): Piece {
  const notes = exampleFor(piece).map(([degree, step, len]) => ({
    p: pitchOfDegree(degree, 0, piece.scaleId, piece.tonic),
    step,
    len,
    vel: DEFAULT_VELOCITY,
  }))
  // Needed for cycles under 8 steps, where the chosen tune would run past the end.
  const melody = notesInCycle(notes, piece.time.cycleSteps)
  const before = piece.sections[piece.current] ?? emptySection()
  // The notes are built anew on each call, so they are compared by content; asking twice answers
  // the same piece.
  if (JSON.stringify(before.melody) === JSON.stringify(melody)) return piece
  const section = { ...before, melody }
  return { ...piece, sections: { ...piece.sections, [piece.current]: section } }
}
