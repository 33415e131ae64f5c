/*
 * Holds the level shapes and rules of two games about major and minor. Both rest on the same
 * demand: a tune must contain a degree that lets the mode be heard, since major and natural minor
 * share their 1, 2, 4 and 5. The checks report each broken rule separately and do not stop at the
 * first.
 */
import * as z from '../../schema'
import { degree, hasModeDegree, outsideLevel, type Report } from '../kit'

export const weatherLevelSchema = z.strictObject({ tune: z.array(degree).min(4).max(10) })
export type WeatherLevel = z.infer<typeof weatherLevelSchema>

const moodBubble = z.strictObject({
  shape: z.array(degree).min(3).max(6),
  mode: z.enum(['major', 'minor']),
  pace: z.enum(['slow', 'fast']).optional(),
  register: z.enum(['low', 'high']).optional(),
})
export type MoodBubble = z.infer<typeof moodBubble>

export const moodsortLevelSchema = z.strictObject({ bubbles: z.array(moodBubble).min(2).max(6) })
export type MoodsortLevel = z.infer<typeof moodsortLevelSchema>

export function checkWeatherLevel({ tune }: WeatherLevel, allowed: number[], report: Report) {
  if (outsideLevel(tune, allowed)) report('tune derecesi basamakta yok')
  if (!hasModeDegree(tune)) report('tune 3, 6 ya da 7. dereceyi içermeli (kip duyulsun)')
}

export function checkMoodsortLevel({ bubbles }: MoodsortLevel, allowed: number[], report: Report) {
  if (
    outsideLevel(
      bubbles.flatMap((bubble) => bubble.shape),
      allowed,
    )
  )
    report('shape derecesi basamakta yok')
  // Each shape is tested by itself. Pooling the notes would let a shape such as 1 2 5 pass because
  // another bubble has a 3.
  if (!bubbles.every((bubble) => hasModeDegree(bubble.shape)))
    report('her shape 3, 6 ya da 7. dereceyi içermeli')
  // There are just two modes, so a set of size 2 means that both baskets get something. Two major
  // bubbles give size 1 and are refused.
  if (new Set(bubbles.map((bubble) => bubble.mode)).size < 2)
    report('iki sepete de en az bir baloncuk düşmeli')
}
