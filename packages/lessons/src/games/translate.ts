import * as s from '../schema'
import { asShown, checkTunes, game, levelTune, ofLevels, on } from './kit'

const from = s.enum(['stones', 'staff']).optional()

const levelSchema = s.strictObject({ tune: levelTune, from, hint: on })
export type TranslateLevel = s.infer<typeof levelSchema>

export const translateGame = game({
  schema: ofLevels('translate', levelSchema).extend({ from }),
  minutes: { first: 1.7, further: 1.2 },
  check: checkTunes,
})

export const translateWay = asShown
