/*
 * Describes the group game, where squares are split into groups and a round asks to make, find or
 * count them. The check spreads the game into rounds and judges each by its task, since options
 * belong to find and ask belongs to count.
 */
import * as s from '../schema'
import {
  asShown,
  expandLevels,
  game,
  hasRepeats,
  type Report,
  refusePlay,
  seedUpTo,
  squaresOf,
  withLevels,
} from './kit'

const grouping = s.array(s.int().min(1).max(4)).min(2).max(5)

const levelSchema = s.strictObject({
  task: s.enum(['make', 'find', 'count']).optional(),
  target: grouping.optional(),
  options: s.array(grouping).length(3).optional(),
  ask: s.enum(['last', 'first']).optional(),
})
export type GroupLevel = s.infer<typeof levelSchema>

function checkLevel({ task, target, options, ask }: GroupLevel, report: Report) {
  // Task and target are optional in the schema, so each round must be asked for them here. The
  // return ends this round only.
  if (!task) return report('group her tur için task gerekir')
  if (!target) return report('group her tur için target gerekir')
  const squares = squaresOf(target)
  if (squares < 5 || squares > 12) report('group target toplamı 5-12 olmalı')
  if (task === 'find') {
    if (!options) return report('group find için options gerekir')
    // Arrays compare by identity, so the groupings are turned into text: [2, 2, 3] becomes 2,2,3.
    const groupings = options.map(String)
    // All options share the target's total, so a sum alone can't tell the right one: 2, 3, 2 also
    // makes 7.
    if (options.some((option) => squaresOf(option) !== squares))
      report('group options toplamı target ile aynı olmalı')
    // None would leave the round without an answer, and two would make the answer ambiguous.
    if (groupings.filter((option) => option === String(target)).length !== 1)
      report('group options içinde target tam bir kez olmalı')
    if (hasRepeats(groupings)) report('group options birbirinden farklı olmalı')
  } else if (options) report('group options yalnız find ile')
  if (task !== 'count' && ask) report('group ask yalnız count ile')
}

export const groupGame = game({
  schema: withLevels('group', levelSchema, 8).extend({ seed: seedUpTo(9999) }),
  minutes: { first: 1.7, further: 1.2 },
  check(game, step) {
    refusePlay(game, step)
    for (const level of expandLevels(game)) checkLevel(level, step.report)
  },
})

export const groupWay = asShown
