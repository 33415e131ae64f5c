import { type DegreeNote, type GameNote, type Random, toDegreeNote } from '@tuvo/lessons'
import { type Slots, shuffle } from '../../kit'

/** One or two notes of the tune; its id is its place in it. */
export interface JigsawPiece {
  id: number
  notes: DegreeNote[]
}

export function cutJigsawPieces(melody: readonly GameNote[], chunk: number): JigsawPiece[] {
  const notes = melody.map(toDegreeNote)
  return Array.from({ length: Math.ceil(notes.length / chunk) }, (_, id) => ({
    id,
    notes: notes.slice(id * chunk, (id + 1) * chunk),
  }))
}

/** Pieces with the same key sound alike: either may lie in the other's place. */
export const jigsawPieceKey = ({ notes }: JigsawPiece) =>
  notes.map(({ d, len }) => `${d}:${len}`).join()

export function isJigsawSolved(slots: Slots<number>, pieces: readonly JigsawPiece[]): boolean {
  const keys = pieces.map(jigsawPieceKey)
  return keys.every((key, place) => {
    const held = slots[place]
    return held !== undefined && keys[held] === key
  })
}

const MOST_SHUFFLES = 50

/** An order of the tray that isn't the tune already, where the pieces allow one. */
export function shuffleJigsawPieces(pieces: readonly JigsawPiece[], random?: Random): number[] {
  const ids = pieces.map(({ id }) => id)
  const keys = pieces.map(jigsawPieceKey)
  const other = keys.findIndex((key) => key !== keys[0])
  if (other < 0) return ids
  for (let tries = 0; tries < MOST_SHUFFLES; tries++) {
    const order = shuffle(ids, random)
    if (!isJigsawSolved(order, pieces)) return order
  }
  return ids.map((id) => (id === 0 ? other : id === other ? 0 : id))
}
