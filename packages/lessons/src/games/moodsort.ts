/*
 * Defines a game of sorting short shapes into a major and a minor basket, in rounds of two to six
 * bubbles. The schema bounds each bubble, and checkLevel then judges the round as a whole against
 * the allowed degrees.
 */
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
  seedUpTo,
} from './kit'

const moodBubble = s.strictObject({
  shape: s.array(degree).min(3).max(6),
  mode: s.enum(['major', 'minor']),
  pace: s.enum(['slow', 'fast']).optional(),
  register: s.enum(['low', 'high']).optional(),
})
export type MoodBubble = s.infer<typeof moodBubble>

const levelSchema = s.strictObject({ bubbles: s.array(moodBubble).min(2).max(6) })
export type MoodsortLevel = s.infer<typeof levelSchema>

function checkLevel({ bubbles }: MoodsortLevel, allowed: number[], report: Report) {
  const shapes = bubbles.map((bubble) => bubble.shape)
  if (outsideLevel(shapes.flat(), allowed)) report('shape derecesi basamakta yok')
  // Each shape is tested by itself, so one good shape cannot make up for another: 1, 3, 5 passes,
  // 1, 5, 1 does not.
  if (!shapes.every(hasModeDegree)) report('her shape 3, 6 ya da 7. dereceyi içermeli')
  // There are only two modes, so fewer than two in the set means that a basket stays empty.
  if (new Set(bubbles.map((bubble) => bubble.mode)).size < 2)
    report('iki sepete de en az bir baloncuk düşmeli')
}

export const moodsortGame = game({
  schema: ofLevels('moodsort', levelSchema).extend({ seed: seedUpTo(999_999) }),
  minutes: { first: 2.5, further: 1.5 },
  check: byLevel('tur', checkLevel),
})

export const moodsortWay = asShown
