/*
 * Gathers six meter games into one family: their schemas, and for each kind a check of what a
 * schema cannot say about two fields or about the step. Each check refuses a play, and those with
 * rules for levels then walk the expanded levels, where fields of the game have been filled in.
 * That is why fields a round cannot do without are optional in the schemas and demanded here.
 */
import {
  expandLevels,
  gameFamily,
  hasRepeats,
  isWithin,
  on,
  outsideLevel,
  type Report,
  refusePlay,
  repeatsAtOnce,
  seedUpTo,
  withLevels,
} from '../kit'
import {
  countinLevelSchema,
  elevatorLevelSchema,
  type GroupLevel,
  groupLevelSchema,
  limpLevelSchema,
  programLevelSchema,
  twinLevelSchema,
} from './levels'

export * from './levels'

export const DEFAULT_GROUPING = [2, 2, 2, 3]

const seed = seedUpTo(9999)
const sum = (grouping: number[]) => grouping.reduce((steps, group) => steps + group, 0)

/**
 * Judges one merged level. An early return skips only the remaining rules of this level, which
 * need the missing field; the caller goes on with the next level.
 */
export function checkGroupLevel({ task, target, options, ask }: GroupLevel, report: Report) {
  if (!task) return report('group her tur için task gerekir')
  if (!target) return report('group her tur için target gerekir')
  // The schema's two to five groups of 1 to 4 could total 2 to 20, so the range is narrowed here.
  if (sum(target) < 5 || sum(target) > 12) report('group target toplamı 5-12 olmalı')
  if (task === 'find') {
    if (!options) return report('group find için options gerekir')
    // Arrays would be compared by reference, so each grouping becomes text. Order counts: 2,2,3
    // and 2,3,2 have the same total but are different options.
    const groupings = options.map(String)
    if (options.some((option) => sum(option) !== sum(target)))
      report('group options toplamı target ile aynı olmalı')
    // None would leave no right answer and two would leave more than one. A target listed twice is
    // also reported as a repeat below.
    if (groupings.filter((option) => option === String(target)).length !== 1)
      report('group options içinde target tam bir kez olmalı')
    if (hasRepeats(groupings)) report('group options birbirinden farklı olmalı')
  } else if (options) report('group options yalnız find ile')
  if (task !== 'count' && ask) report('group ask yalnız count ile')
}

export const meterFamily = gameFamily(
  [
    withLevels('limp', limpLevelSchema),
    withLevels('group', groupLevelSchema, 8).extend({ seed }),
    withLevels('program', programLevelSchema, 4).extend({ fromLesson: on }),
    withLevels('countin', countinLevelSchema),
    withLevels('elevator', elevatorLevelSchema),
    withLevels('twin', twinLevelSchema).extend({ seed }),
  ],
  {
    limp(game, step) {
      refusePlay(game, step)
      // A level without a grouping passes, since the default totals 9.
      for (const { grouping = DEFAULT_GROUPING } of expandLevels(game))
        if (sum(grouping) < 7 || sum(grouping) > 11)
          step.report('limp grouping toplamı 7-11 olmalı')
    },

    group(game, step) {
      refusePlay(game, step)
      for (const level of expandLevels(game)) checkGroupLevel(level, step.report)
    },

    program: refusePlay,
    countin: refusePlay,

    elevator(game, step) {
      refusePlay(game, step)
      for (const { routes } of expandLevels(game)) {
        // This return leaves the whole check, so later levels are not looked at once one lacks
        // routes.
        if (!routes) return step.report('elevator her tur için routes gerekir')
        for (const route of routes) {
          if (outsideLevel(route, step.allowed))
            step.report('elevator yolunda basamakta olmayan derece var')
          // The route 3, 3, 5 is reported because it stays on one floor for two stops.
          if (repeatsAtOnce(route)) step.report('elevator yolunda aynı kat art arda')
        }
      }
    },

    twin(game, step) {
      refusePlay(game, step)
      for (const { task, degrees, asks } of expandLevels(game)) {
        // As with elevator, a level that lacks either field ends the check for the whole game.
        if (!task || !degrees) return step.report('twin her tur için task ve degrees gerekir')
        if (hasRepeats(degrees)) step.report('twin degrees tekrarsız olmalı')
        if (outsideLevel(degrees, step.allowed)) step.report('twin degrees basamakta yok')
        if (task === 'pair') {
          // The schema lets up to seven degrees through for the other task; pair is held to five.
          if (degrees.length > 5) step.report('twin pair en çok 5 kart')
          if (asks) step.report('twin asks yalnız which ile')
        } else if (!asks) step.report('twin which için asks gerekir')
        else if (!isWithin(asks, degrees)) step.report('twin asks degrees içinde olmalı')
      }
    },
  },
)
export const { includes: isMeterGame, check: checkMeterGame } = meterFamily
