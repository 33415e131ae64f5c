/*
 * Checks a rhythm to clap and turns its pattern into tap times as the way to win.
 */
import * as s from '../schema'
import { game, refusePlay, rhythmSquares, tapTimes, type Way } from './kit'

/** After this much silence the game takes it that the child has stopped. */
const PAUSE_MS = 2600

const schema = s.strictObject({
  kind: s.literal('clap'),
  pattern: s.array(rhythmSquares).min(2).max(12),
  tolMs: s.int().min(120).max(500).optional(),
})
export type ClapGame = s.infer<typeof schema>

export const clapGame = game({
  schema,
  minutes: 2.5,
  check(game, step) {
    // Entries above 0 are beats; the others do not count, so [4, -4] has one beat and fails.
    if (game.pattern.filter((squares) => squares > 0).length < 2)
      step.report('clap en az iki vuruş içermeli')
    refusePlay(game, step)
  },
})

export const clapWay: Way<typeof clapGame> = ({ pattern }, { squareMs }) =>
  tapTimes(pattern, squareMs, PAUSE_MS)
