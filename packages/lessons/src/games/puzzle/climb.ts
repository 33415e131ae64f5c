/*
 * Describes a climb over ledges as a route of degrees, and turns that route into moves with a
 * direction and a size. The size is measured over the ledges in play, not over all degrees.
 */
import * as z from '../../schema'
import { degree, hasRepeats, isWithin, on, outsideLevel, type Report, repeatsAtOnce } from '../kit'
import { tuneArrows } from './steps'

export const climbLevelSchema = z.strictObject({
  ledges: z.array(degree).min(3).max(7),
  route: z.array(degree).min(4).max(10),
  plain: on,
})
export type ClimbLevel = z.infer<typeof climbLevelSchema>

export interface ClimbMove {
  dir: 'up' | 'down'
  kind: 'step' | 'leap'
}

export function climbMoves(route: number[], ledges: number[]): ClimbMove[] {
  // Relies on a route without equal neighbours, which checkClimbLevel reports: the arrow for an
  // unchanged degree would come out here as a leap down.
  return tuneArrows(route, ledges).map((arrow) => ({
    dir: arrow === 'up' || arrow === 'bigUp' ? 'up' : 'down',
    kind: arrow === 'up' || arrow === 'down' ? 'step' : 'leap',
  }))
}

export function checkClimbLevel(level: ClimbLevel, allowed: number[], report: Report) {
  const { ledges, route } = level
  if (hasRepeats(ledges)) report('climb ledges tekrarsız olmalı')
  if (outsideLevel(ledges, allowed)) report('climb çıkıntısı basamakta yok')
  if (!isWithin(route, ledges)) report('climb route çıkıntılarda olmalı')
  if (repeatsAtOnce(route)) report('climb route yan yana aynı çıkıntıyı içeremez')
}
