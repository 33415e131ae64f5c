/*
 * Turns the melody of a piece into a staff model and remembers the results. A request first
 * becomes a list of sections and a text key; a known key gives back the stored object itself.
 * Otherwise clef, signatures and measures are computed, while the measures report what they could
 * not write exactly into one shared set.
 */
import { type Piece, playOrder, type SectionLetter } from '@tuvo/kiremo'
import { resolveScale, timeSignatureOf } from '@tuvo/theory'
import { keySignatureFor } from './keySignature'
import { STAFF_LOSSES, type StaffLossCode } from './losses'
import { layoutMeasure, type MeasureSettings } from './measure'
import type { Clef, StaffModel } from './model'

export const STAFF_LAYOUT_CACHE_LIMIT = 64
const layouts = new Map<string, StaffModel>()

const middleC = { edo12: 60, edo53: -31, edo24: 0 }

function notesShown(piece: Piece, letter: SectionLetter) {
  const melody = piece.sections[letter]?.melody ?? []
  // A note that begins inside the cycle stays even if it rings past the end; layoutMeasure cuts it
  // there.
  return melody.filter((note) => note.step < piece.time.cycleSteps)
}

/**
 * Whatever computeLayout reads from the piece must be in this key, or a changed piece would get an
 * old layout.
 */
export function staffLayoutCacheKey(piece: Piece, letters: readonly SectionLetter[]): string {
  const melodies = letters.map((letter) => notesShown(piece, letter))
  return JSON.stringify([
    piece.pitchSystem,
    piece.scaleId,
    piece.tonic,
    piece.time,
    letters,
    melodies,
  ])
}

function clefFor(piece: Piece, letters: readonly SectionLetter[]): Clef {
  const heights = letters
    .flatMap((letter) => notesShown(piece, letter))
    .map((note) => note.p - middleC[piece.pitchSystem])
  // The sum has the sign of the average: 55 and 62 in edo12 give -5 + 2 = -3, so bass. No notes
  // give 0, so treble.
  return heights.reduce((sum, height) => sum + height, 0) < 0 ? 'bass' : 'treble'
}

function computeLayout(piece: Piece, letters: readonly SectionLetter[]): StaffModel {
  const { tonic, time } = piece
  const scale = resolveScale(piece.scaleId)
  const keySignature = keySignatureFor(scale, tonic)
  const timeSignature = timeSignatureOf(time)
  const losses = new Set<StaffLossCode>(time.swing > 0 ? ['swing'] : [])
  const settings: MeasureSettings = {
    scale,
    tonic,
    time,
    keySignature,
    isHalfBarKept: timeSignature.num === 4 && timeSignature.den === 4,
    losses,
  }
  const measures = letters.map((letter) =>
    layoutMeasure(letter, notesShown(piece, letter), settings),
  )
  // Must come after the measures, since laying them out fills the set.
  const codes: StaffLossCode[] = losses.size > 0 ? [...losses] : ['auto-beams-ties']
  return {
    clef: clefFor(piece, letters),
    keySignature,
    timeSignature,
    measures,
    losses: codes.map((code) => STAFF_LOSSES[code]),
  }
}

/** The piece in notes: one section alone, or all in the order they are played. */
export function layoutStaff(piece: Piece, options: { section?: SectionLetter } = {}): StaffModel {
  const letters = options.section ? [options.section] : playOrder(piece)
  const key = staffLayoutCacheKey(piece, letters)
  const known = layouts.get(key)
  if (known) return known

  const layout = computeLayout(piece, letters)
  // A hit does not move its key, so the layout computed longest ago goes first, even if it was
  // just used.
  const [oldest] = layouts.keys()
  if (layouts.size >= STAFF_LAYOUT_CACHE_LIMIT) layouts.delete(oldest)
  layouts.set(key, layout)
  return layout
}
