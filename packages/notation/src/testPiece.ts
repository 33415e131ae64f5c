/*
 * Builds a complete piece from short tuples, with defaults for what a test does not name.
 */
import type { Piece, PieceNote } from '@tuvo/kiremo'
import { timeOfCycle } from '@tuvo/theory'

export type Place = [p: number, step: number, len: number, more?: Partial<PieceNote>]

/** A piece of one section, for tests. */
export function pieceOf(places: Place[], change: Partial<Piece> = {}): Piece {
  // The fields of more come last, so they can replace even the pitch, step or length.
  const melody = places.map(([p, step, len, more]) => ({ p, step, len, vel: 96, ...more }))
  return {
    id: 'test',
    title: '',
    authorCode: null,
    level: 'yazar',
    pitchSystem: 'edo12',
    scaleId: 'major',
    tonic: 60,
    time: timeOfCycle('c16'),
    sections: { A: { melody, bass: [] } },
    order: ['A'],
    current: 'A',
    extras: {},
    ...change,
  }
}
