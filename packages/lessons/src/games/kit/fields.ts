import { z } from 'zod'

// The page's policy forbids generated code, which zod would otherwise use.
z.config({ jitless: true })

/** A degree of the pack's scale; 8 is the upper home. */
export const degree = z.int().min(1).max(8)

/** A degree below the upper home. */
export const lowDegree = z.int().min(1).max(7)

/** A switch that packs only write when it is on. */
export const on = z.literal(true).optional()

/** What a game's random choices start from, so that they are the same on every device. */
export const seedUpTo = (most: number) => z.int().min(0).max(most).optional()

/** A note of a game's own tune: its degree alone, or with its length in squares. */
export const gameNote = z.union([degree, z.strictObject({ d: degree, len: z.int().min(1).max(4) })])

/** A note of a step's own tune, and of the tunes that play like one; 0 is a rest. */
const degreeOrRest = z.int().min(0).max(8)
export const playNote = z.union([
  degreeOrRest,
  z.object({ d: degreeOrRest, len: z.int().min(1).max(16) }),
])

/** One sound of a rhythm in squares, or a rest when below 0. */
export const rhythmSquares = z
  .int()
  .min(-16)
  .max(16)
  .refine((squares) => squares !== 0, 'uzunluk 0 olamaz')
