/*
 * Defines a hold level as a sequence of wagon kinds, borrowed from the train game, and wants at
 * least two sounds in it.
 */
import * as z from '../../schema'
import type { Report } from '../kit'
import { wagonKind } from './train'

export const holdLevelSchema = z.strictObject({
  seq: z.array(wagonKind).min(3).max(12),
  minShare: z.number().min(0.5).max(1).optional(),
})
export type HoldLevel = z.infer<typeof holdLevelSchema>

export function checkHoldLevel(level: HoldLevel, _allowed: number[], report: Report) {
  // Rests don't count: long, rest, rest has a single sound and is reported.
  if (level.seq.filter((kind) => kind !== 'rest').length < 2)
    report('hold seq en az iki ses içermeli')
}
