import * as s from '../schema'
import { asShown, degree, game, hasRepeats, outsideLevel } from './kit'

export const swellGame = game({
  schema: s.strictObject({
    kind: s.literal('swell'),
    shape: s.enum(['grow', 'fade', 'hill', 'echo']),
    degrees: s.array(degree).min(3).max(8),
    own: s.boolean().optional(),
    len: s.int().min(3).max(6).optional(),
  }),
  minutes: 2.5,
  check({ degrees, own, len }, { allowed, report }) {
    if (outsideLevel(degrees, allowed)) report('swell derecesi basamakta yok')
    if (own && hasRepeats(degrees)) report('swell own için degrees tekrarsız olmalı')
    if (own && degrees.length < 3) report('swell own için en az 3 taş gerekir')
    if (len && !own) report('swell len yalnız own ile anlamlı')
  },
})

export const swellWay = asShown
