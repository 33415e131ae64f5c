/*
 * Describes a level with a melody over a bass line and checks that the two fit together. Melody
 * notes are first brought into one form, so that degrees and lengths can be read from both parts
 * in the same way.
 */
import * as z from '../../schema'
import {
  degree,
  degreesOf,
  lowDegree,
  noteOf,
  outsideLevel,
  type Report,
  toDegreeNote,
  totalLength,
} from '../kit'

const len = z.int().min(1).max(16)
const melodyNote = noteOf(degree, 16)
/**
 * A bass note must state its length, whereas the melody also takes bare degree numbers.
 */
const bassNote = z.strictObject({ d: lowDegree, len })

export const swapLevelSchema = z.strictObject({
  melody: z.array(melodyNote).min(4).max(16),
  bass: z.array(bassNote).min(2).max(6),
  first: z.enum(['bass', 'melody']).optional(),
  windowMs: z.int().min(120).max(500).optional(),
  minHit: z.number().min(0.5).max(1).optional(),
})
export type SwapLevel = z.infer<typeof swapLevelSchema>

export function checkSwapLevel({ melody, bass }: SwapLevel, allowed: number[], report: Report) {
  const tune = melody.map(toDegreeNote)
  const bassDegrees = degreesOf(bass)
  if (outsideLevel([...degreesOf(tune), ...bassDegrees], allowed)) report('derece basamakta yok')
  // The parts must end together: bass notes of 4 and 4 make 8, so a melody adding up to 6 is
  // refused.
  if (totalLength(tune) !== totalLength(bass)) report('melody ve bass toplam uzunluğu eşit olmalı')
  // Repeats are free, so 1 5 1 5 4 1 uses three degrees.
  if (new Set(bassDegrees).size > 4) report('bas en çok 4 farklı derece kullanır')
}
