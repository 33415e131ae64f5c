/*
 * Makes new pieces: `createPiece` fills whatever the caller leaves out, and `firstPiece` builds on
 * it by placing a short tune note by note through the editor's own `placeNote`.
 */
import { type PieceTime, resolveScale } from '@tuvo/theory'
import { placeNote } from './edit'
import type { Piece, PieceSection } from './types'
import { UNTITLED } from './untitled'

/** A piece keeps this id until it is saved for the first time. */
export const UNSAVED_PIECE_ID = 'piece-local-1'

export type NewPiece = Partial<
  Pick<Piece, 'id' | 'title' | 'authorCode' | 'level' | 'scaleId' | 'tonic'>
> & { time?: Partial<PieceTime> }

export function emptySection(): PieceSection {
  return { melody: [], bass: [] }
}

export function createPiece(given: NewPiece = {}): Piece {
  const scale = resolveScale(given.scaleId ?? 'major')
  const { stepValue = '1/16', cycleSteps = 16, swing = 0 } = given.time ?? {}
  // The time fields fall back one by one, so a caller that changes `cycleSteps` must also give a
  // grouping that adds up to it, as `firstPiece` does with 8.
  const { grouping = [4, 4, 4, 4], tempo = { bpm: 80, per: '1/4' } } = given.time ?? {}
  // Scale id and pitch system both come from the resolved scale, so they agree. Grouping and tempo
  // are copied to keep later changes to the caller's objects out.
  return {
    id: given.id ?? UNSAVED_PIECE_ID,
    title: given.title ?? UNTITLED,
    authorCode: given.authorCode ?? null,
    level: given.level ?? 'satir',
    pitchSystem: scale.system,
    scaleId: scale.id,
    tonic: given.tonic ?? scale.defaultTonic,
    time: { stepValue, cycleSteps, grouping: [...grouping], tempo: { ...tempo }, swing },
    sections: { A: emptySection() },
    order: ['A'],
    current: 'A',
    extras: {},
  }
}

const firstMelody: [step: number, p: number][] = [
  [0, 60],
  [2, 64],
  [4, 67],
  [5, 65],
  [6, 62],
  [7, 60],
]

/** What the editor shows to someone who opens it for the first time. */
export function firstPiece(): Piece {
  const empty = createPiece({
    title: 'İlk parçam',
    time: { stepValue: '1/8', cycleSteps: 8, grouping: [2, 2, 2, 2] },
  })
  return firstMelody.reduce((piece, [step, p]) => placeNote(piece, { p, step, len: 1 }), empty)
}
