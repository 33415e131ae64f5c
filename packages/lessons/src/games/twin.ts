import * as s from '../schema'
import {
  asShown,
  expandLevels,
  game,
  hasRepeats,
  isWithin,
  lowDegree,
  outsideLevel,
  refusePlay,
  seedUpTo,
  withLevels,
} from './kit'

const levelSchema = s.strictObject({
  task: s.enum(['pair', 'which']).optional(),
  degrees: s.array(lowDegree).min(3).max(7).optional(),
  asks: s.array(lowDegree).min(1).max(6).optional(),
  dir: s.enum(['up', 'down']).optional(),
})
export type TwinLevel = s.infer<typeof levelSchema>

export const twinGame = game({
  schema: withLevels('twin', levelSchema).extend({ seed: seedUpTo(9999) }),
  minutes: { first: 1.9, further: 1.4 },
  check(game, step) {
    refusePlay(game, step)
    for (const { task, degrees, asks } of expandLevels(game)) {
      if (!task || !degrees) return step.report('twin her tur için task ve degrees gerekir')
      if (hasRepeats(degrees)) step.report('twin degrees tekrarsız olmalı')
      if (outsideLevel(degrees, step.allowed)) step.report('twin degrees basamakta yok')
      if (task === 'pair') {
        if (degrees.length > 5) step.report('twin pair en çok 5 kart')
        if (asks) step.report('twin asks yalnız which ile')
      } else if (!asks) step.report('twin which için asks gerekir')
      else if (!isWithin(asks, degrees)) step.report('twin asks degrees içinde olmalı')
    }
  },
})

export const twinWay = asShown
