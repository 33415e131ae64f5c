/*
 * Checks a route over ledges and describes it as a list of moves. The moves come from the arrows
 * between neighbouring notes, measured on the ledges, so the route must stay on them.
 */
import * as s from '../schema'
import {
  asShown,
  byLevel,
  degree,
  game,
  hasRepeats,
  isWithin,
  ofLevels,
  on,
  outsideLevel,
  type Report,
  repeatsAtOnce,
  tuneArrows,
} from './kit'

const levelSchema = s.strictObject({
  ledges: s.array(degree).min(3).max(7),
  route: s.array(degree).min(4).max(10),
  plain: on,
})
export type ClimbLevel = s.infer<typeof levelSchema>

export interface ClimbMove {
  dir: 'up' | 'down'
  kind: 'step' | 'leap'
}

/**
 * The route [1, 3, 5, 1] on ledges 1, 3, 5 gives two steps up and a leap down. An arrow for an
 * equal note would come out as a leap down.
 */
export function climbMoves(route: number[], ledges: number[]): ClimbMove[] {
  return tuneArrows(route, ledges).map((arrow) => ({
    dir: arrow === 'up' || arrow === 'bigUp' ? 'up' : 'down',
    kind: arrow === 'up' || arrow === 'down' ? 'step' : 'leap',
  }))
}

function checkLevel(level: ClimbLevel, allowed: number[], report: Report) {
  const { ledges, route } = level
  if (hasRepeats(ledges)) report('climb ledges tekrarsız olmalı')
  if (outsideLevel(ledges, allowed)) report('climb çıkıntısı basamakta yok')
  if (!isWithin(route, ledges)) report('climb route çıkıntılarda olmalı')
  // Keeps equal neighbours out, since a move has no value for standing still.
  if (repeatsAtOnce(route)) report('climb route yan yana aynı çıkıntıyı içeremez')
}

export const climbGame = game({
  schema: ofLevels('climb', levelSchema),
  minutes: { first: 2.5, further: 1.5 },
  check: byLevel('turu', checkLevel),
})

export const climbWay = asShown
