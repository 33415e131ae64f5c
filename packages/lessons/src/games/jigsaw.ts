/*
 * Defines a game that cuts the step's own tune into pieces of one or two notes and reports tunes
 * that are too short or give too many pieces.
 */
import * as s from '../schema'
import { asShown, game, soundingNotes } from './kit'

/** More do not fit on a tablet held sideways. */
const MOST_PIECES = 20

export const jigsawGame = game({
  schema: s.strictObject({ kind: s.literal('jigsaw'), chunk: s.enum([1, 2]).optional() }),
  minutes: 2,
  check({ chunk = 1 }, { play = [], report }) {
    // Rests don't count here, so 1, 0, 3 has two notes and is refused.
    if (soundingNotes(play).length < 3) report('jigsaw için en az 3 çalan notalı play gerekir')
    // Rests do count here, and an odd note at the end gets a piece of its own.
    const pieces = Math.ceil(play.length / chunk)
    if (pieces > MOST_PIECES)
      report(
        `jigsaw en çok ${MOST_PIECES} parça olabilir (play ${play.length} nota / chunk ${chunk} = ${pieces}): yatay tablette sığmaz`,
      )
  },
})

export const jigsawWay = asShown
