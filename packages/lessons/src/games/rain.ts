/*
 * Checks the play that a rain step needs and derives the right taps from its rhythm. The game
 * itself carries only settings; the notes come from the step.
 */
import * as s from '../schema'
import {
  degreesOf,
  game,
  on,
  outsideLevel,
  rhythmOf,
  soundingNotes,
  tapTimes,
  type Way,
} from './kit'

export const rainGame = game({
  schema: s.strictObject({
    kind: s.literal('rain'),
    windowMs: s.int().min(80).max(400).optional(),
    minHit: s.number().min(0.5).max(1).optional(),
    practice: on,
  }),
  minutes: 2.5,
  check(_game, { play, allowed, report }) {
    // Silent notes go first, so 1 3 0 5 counts as three notes.
    const degrees = degreesOf(soundingNotes(play))
    if (degrees.length < 4) report('rain için en az 4 çalan notalı play gerekir')
    // Counts different degrees, while the minimum above counts repeats too: 1 3 5 3 has four notes
    // on three degrees.
    if (new Set(degrees).size > 8)
      report('rain play en çok 8 farklı derece içerebilir (şerit sayısı)')
    if (outsideLevel(degrees, allowed)) report('rain play notası basamakta yok')
  },
})

export const rainWay: Way<typeof rainGame> = (_game, { play, squareMs }) =>
  tapTimes(rhythmOf(play), squareMs)
