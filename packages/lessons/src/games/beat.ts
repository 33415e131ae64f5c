/*
 * Describes a game of filling a grid of drum rows under up to four rules, and finds a grid that
 * meets them all. The check looks at the rules alone, while `beatWay` also needs the cycle, whose
 * length and group starts decide whether they can be met together.
 */
import * as s from '../schema'
import { countUp, game, hasRepeats, on, type Way } from './kit'

export const BEAT_VOICES = ['kick', 'clap', 'shaker'] as const

const voice = s.enum(BEAT_VOICES)

export const beatGame = game({
  schema: s.strictObject({
    kind: s.literal('beat'),
    rows: s.array(voice).min(2).max(3),
    groupStart: on,
    count: s.strictObject({ row: voice, n: s.int().min(1).max(16) }).optional(),
    rest: s.array(s.int().min(0).max(15)).min(1).max(8).optional(),
    min: s.int().min(1).max(32).optional(),
  }),
  minutes: 2.5,
  check({ rows, groupStart, count, rest, min }, { report }) {
    if (!groupStart && !count && !rest && !min)
      report('beat en az bir kural (groupStart, count, rest, min) içermeli')
    if (count && !rows.includes(count.row)) report('beat count.row rows içinde olmalı')
    if (hasRepeats(rows)) report('beat rows tekrarsız olmalı')
  },
})

/** The squares to hit in each row: all that may sound, and just enough in the counted row. */
export const beatWay: Way<typeof beatGame> = (game, { cycle }) => {
  const { rows, groupStart, count, rest = [], min = 1 } = game
  const free = countUp(0, cycle.squares - 1).filter((square) => !rest.includes(square))
  // Filling every free square serves `groupStart` and `min` best; only the counted row is held to
  // its number.
  const grid = rows.map((row) => (row === count?.row ? free.slice(0, count.n) : free))
  const hits = grid.flat()
  // With 3 free squares a count of 4 cannot be reached, however the row is filled.
  const isCounted = !count || free.length >= count.n
  // One row sounding on a group start is enough, so a counted row need not cover them all.
  const hasStarts = !groupStart || cycle.groupStarts.every((square) => hits.includes(square))
  return isCounted && hasStarts && hits.length >= min ? grid : undefined
}
