import * as s from '../schema'
import {
  asShown,
  byLevel,
  degree,
  game,
  isWithin,
  outsideLevel,
  type Report,
  withLevels,
} from './kit'

const degrees = (least: number) => s.array(degree).min(least).max(8).optional()

const levelSchema = s.strictObject({
  tune: degrees(3),
  noteMs: s.int().min(500).max(2000).optional(),
  degrees: degrees(2),
})
export type TraceLevel = s.infer<typeof levelSchema>

function checkLevel(level: TraceLevel, allowed: number[], report: Report) {
  const { tune, degrees } = level
  if (!tune) return report('tune gerekir')
  if (outsideLevel([...tune, ...(degrees ?? [])], allowed)) report('derece basamakta yok')
  if (degrees && !isWithin(tune, degrees)) report('degrees ezgideki her dereceyi içermeli')
}

export const traceGame = game({
  schema: withLevels('trace', levelSchema),
  minutes: { first: 2, further: 1.5 },
  check: byLevel('tur', checkLevel),
})

export const traceWay = asShown
