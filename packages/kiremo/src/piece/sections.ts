import { emptySection } from './create'
import type { Piece, PieceNote, SectionLetter } from './types'

export const SECTION_LETTERS: readonly SectionLetter[] = ['A', 'B', 'C', 'D']
export const MAX_ORDER_LENGTH = 8

export function addSection(piece: Piece): Piece {
  const letter = SECTION_LETTERS.find((each) => !piece.sections[each])
  if (!letter) return piece
  return {
    ...piece,
    sections: { ...piece.sections, [letter]: emptySection() },
    order: piece.order.length < MAX_ORDER_LENGTH ? [...piece.order, letter] : piece.order,
    current: letter,
  }
}

export function removeSection(piece: Piece, letter: SectionLetter): Piece {
  const { [letter]: removed, ...others } = piece.sections
  const sections: Piece['sections'] = others
  const first = SECTION_LETTERS.find((each) => sections[each])
  if (!removed || !first) return piece
  const current = piece.current === letter ? first : piece.current
  const order = piece.order.filter((each) => each !== letter)
  return { ...piece, sections, current, order: order.length > 0 ? order : [current] }
}

export function selectSection(piece: Piece, letter: SectionLetter): Piece {
  return piece.sections[letter] ? { ...piece, current: letter } : piece
}

export function appendToOrder(piece: Piece, letter: SectionLetter): Piece {
  if (!piece.sections[letter] || piece.order.length >= MAX_ORDER_LENGTH) return piece
  return { ...piece, order: [...piece.order, letter] }
}

export function removeFromOrder(piece: Piece, index: number): Piece {
  if (piece.order.length === 1 || !(index in piece.order)) return piece
  return { ...piece, order: piece.order.filter((_, each) => each !== index) }
}

type Sections = Piece['sections']

/** Changes both lists of every section. */
export function mapNoteLists(
  sections: Sections,
  change: (notes: PieceNote[]) => PieceNote[],
): Sections {
  return Object.fromEntries(
    Object.entries(sections).map(([letter, { melody, bass }]) => [
      letter,
      { melody: change(melody), bass: change(bass) },
    ]),
  )
}

export function countNotes(sections: Sections): number {
  return Object.values(sections).reduce(
    (count, { melody, bass }) => count + melody.length + bass.length,
    0,
  )
}
