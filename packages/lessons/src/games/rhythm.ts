import * as s from '../schema'
import { game, rhythmSquares, tapTimes, type Way } from './kit'

/** How far a tap may lie from its sound, and how many sounds it takes, unless a game says so. */
export const RHYTHM_WINDOW_MS = 180
export const RHYTHM_MIN_HIT = 0.75

export const rhythmGame = game({
  schema: s.strictObject({
    kind: s.literal('rhythm'),
    pattern: s.array(rhythmSquares).min(2).max(16),
    windowMs: s.int().min(60).max(400).optional(),
    minHit: s.number().min(0.5).max(1).optional(),
  }),
  minutes: 1.5,
  check({ pattern }, { report }) {
    if (pattern.filter((squares) => squares > 0).length < 2)
      report('rhythm en az iki nota içermeli')
  },
})

export const rhythmWay: Way<typeof rhythmGame> = ({ pattern }, { squareMs }) =>
  tapTimes(pattern, squareMs)
