/*
 * Describes the hold game, whose levels are sequences of sounds and rests, and checks each level
 * for at least two sounds.
 */
import * as s from '../schema'
import { asShown, byLevel, game, ofLevels, type Report, wagonKind } from './kit'

const levelSchema = s.strictObject({
  seq: s.array(wagonKind).min(3).max(12),
  minShare: s.number().min(0.5).max(1).optional(),
})
export type HoldLevel = s.infer<typeof levelSchema>

/**
 * Takes the allowed degrees only to fit byLevel; a sequence names kinds of wagon and no degrees.
 */
function checkLevel(level: HoldLevel, _allowed: number[], report: Report) {
  if (level.seq.filter((kind) => kind !== 'rest').length < 2)
    report('hold seq en az iki ses içermeli')
}

export const holdGame = game({
  schema: ofLevels('hold', levelSchema),
  minutes: { first: 2.5, further: 1.5 },
  check: byLevel('turu', checkLevel),
})

export const holdWay = asShown
