import * as s from '../schema'
import {
  asShown,
  byLevel,
  degree,
  game,
  hasModeDegree,
  ofLevels,
  outsideLevel,
  type Report,
} from './kit'

const levelSchema = s.strictObject({ tune: s.array(degree).min(4).max(10) })
export type WeatherLevel = s.infer<typeof levelSchema>

function checkLevel({ tune }: WeatherLevel, allowed: number[], report: Report) {
  if (outsideLevel(tune, allowed)) report('tune derecesi basamakta yok')
  if (!hasModeDegree(tune)) report('tune 3, 6 ya da 7. dereceyi içermeli (kip duyulsun)')
}

export const weatherGame = game({
  schema: ofLevels('weather', levelSchema),
  minutes: { first: 2, further: 1.2 },
  check: byLevel('tur', checkLevel),
})

export const weatherWay = asShown
