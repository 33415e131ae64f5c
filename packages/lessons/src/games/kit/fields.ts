import * as s from '../../schema'

/** A degree of the pack's scale; 8 is the upper home. */
export const degree = s.int().min(1).max(8)

/** A degree below the upper home. */
export const lowDegree = s.int().min(1).max(7)

/** A switch that packs only write when it is on. */
export const on = s.literal(true).optional()

/** What a game's random choices start from, so that they are the same on every device. */
export const seedUpTo = (most: number) => s.int().min(0).max(most).optional()

/** A degree, or 0 for a rest. */
export const degreeOrRest = s.int().min(0).max(8)

/** A note written as its degree alone, or together with its length in squares. */
export const noteOf = (degree: s.Schema<number>, longest: number) => {
  const withLength = s.strictObject({ d: degree, len: s.int().min(1).max(longest) })
  return s.choose((note) => (typeof note === 'number' ? degree : withLength))
}

/** A note of a game's own tune. */
export const gameNote = noteOf(degree, 4)

const openNote = s.object({ d: degreeOrRest, len: s.int().min(1).max(16) })

/** A note of a step's own tune, and of the tunes that play like one. */
export const playNote = s.choose((note) => (typeof note === 'number' ? degreeOrRest : openNote))

/** One sound of a rhythm in squares, or a rest when below 0. */
export const rhythmSquares = s
  .int()
  .min(-16)
  .max(16)
  .refine((squares) => squares !== 0, 'uzunluk 0 olamaz')

/** A few notes of a tune, all of one length. */
export const phrase = s.array(degree).min(2).max(6)
