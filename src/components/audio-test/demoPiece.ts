import { addSection, appendToOrder, createPiece, type Piece, placeNote } from '@tuvo/kiremo'

/** Places four notes of two steps each, counted in half steps from the tonic. */
function withNotes(piece: Piece, intervals: number[]): Piece {
  return intervals.reduce(
    (next, interval, index) =>
      placeNote(next, { p: piece.tonic + interval, step: index * 2, len: 2 }),
    piece,
  )
}

/** Up in A, down in B, played as A B A. */
export function buildDemoPiece(bpm: number): Piece {
  const empty = createPiece({
    title: 'Ses Testi',
    time: { stepValue: '1/8', cycleSteps: 8, grouping: [2, 2, 2, 2], tempo: { bpm, per: '1/4' } },
  })
  const withA = withNotes(empty, [0, 4, 7, 12])
  return appendToOrder(withNotes(addSection(withA), [7, 5, 2, 0]), 'A')
}
