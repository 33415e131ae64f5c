/*
 * Measures how long the staff takes to show an edit, in its aligned and its engraved form. Each
 * round lays out and draws a full section into the same element, and the medians are reported
 * beside the very first drawing. A last loop times the layout alone for a piece whose content
 * stays the same.
 */
import { createPiece, type Piece, type PieceNote } from '@tuvo/kiremo'
import { layoutStaff } from '@tuvo/notation'
import { loadStaffFont, renderStaff } from '@tuvo/notation/engrave'

const ROUNDS = 60

/** A stone on every step, chords on the beats; each round has another tune. */
function fullPiece(round: number): Piece {
  const melody: PieceNote[] = Array.from({ length: 16 }, (_, step) => {
    // Pitches run from 60 to 79: step 4 gives 60 in round 0 and 61 in round 1.
    const p = 60 + ((step * 5 + round) % 20)
    const stones = [{ p, step, len: 1, vel: 96 }]
    return step % 4 === 0 ? [...stones, { p: p + 4, step, len: 1, vel: 96 }] : stones
  }).flat()
  return { ...createPiece({ level: 'yazar' }), sections: { A: { melody, bass: [] } } }
}

function median(numbers: number[]): number {
  // Sorts a copy, because aligned[0] is still read afterwards as the first drawing.
  return [...numbers].sort((a, b) => a - b)[Math.floor(numbers.length / 2)]
}

/** Milliseconds from a placed stone to its note on the screen. */
function timeEdit(host: HTMLElement, round: number, mode: 'aligned' | 'engraved'): number {
  const piece = fullPiece(round)
  const startedAt = performance.now()
  const { cycleSteps } = piece.time
  renderStaff(host, layoutStaff(piece), { mode, width: 960, showDegrees: true, cycleSteps })
  // Asking for the size makes the browser compute the layout now, so that its cost falls within
  // the measured time.
  host.getBoundingClientRect()
  return performance.now() - startedAt
}

export default async function measureStaff(): Promise<[string, string][]> {
  // Loaded beforehand, so the first drawing isn't charged for the font.
  await loadStaffFont()
  const host = document.body.appendChild(document.createElement('div'))
  const rounds = Array.from({ length: ROUNDS }, (_, round) => round)
  const aligned = rounds.map((round) => timeEdit(host, round, 'aligned'))
  const engraved = rounds.map((round) => timeEdit(host, round + ROUNDS, 'engraved'))

  const unchanged = fullPiece(0)
  layoutStaff(unchanged)
  const startedAt = performance.now()
  // The copy is a new object that shares its sections with the piece laid out above, so the
  // piece's own identity can't be what a lookup recognises.
  for (const _ of rounds) layoutStaff({ ...unchanged })
  const lookup = (performance.now() - startedAt) / ROUNDS
  return [
    ['A stone placed in a full section, aligned staff', `${median(aligned).toFixed(1)} ms`],
    ['The first drawing', `${aligned[0].toFixed(1)} ms`],
    ['A stone placed in a full section, engraved staff', `${median(engraved).toFixed(1)} ms`],
    ['Laying out an unchanged piece again', `${lookup.toFixed(3)} ms`],
  ]
}
