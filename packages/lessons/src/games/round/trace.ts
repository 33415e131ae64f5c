/*
 * Bounds a level made of one tune and checks its degrees against those allowed.
 */
import * as z from '../../schema'
import { degree, isWithin, outsideLevel, type Report } from '../kit'

const degrees = (least: number) => z.array(degree).min(least).max(8).optional()

export const traceLevelSchema = z.strictObject({
  tune: degrees(3),
  noteMs: z.int().min(500).max(2000).optional(),
  degrees: degrees(2),
})
export type TraceLevel = z.infer<typeof traceLevelSchema>

export function checkTraceLevel(level: TraceLevel, allowed: number[], report: Report) {
  const { tune, degrees } = level
  if (!tune) return report('tune gerekir')
  if (outsideLevel([...tune, ...(degrees ?? [])], allowed)) report('derece basamakta yok')
  // A narrower choice of degrees must still cover the whole tune; when it is left out there is
  // nothing to compare.
  if (degrees && !isWithin(tune, degrees)) report('degrees ezgideki her dereceyi içermeli')
}
