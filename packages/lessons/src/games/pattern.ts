/*
 * Defines a carpet that is covered by repeating a short cell, either to fill in its gaps or to
 * design a cell of one's own. The common check runs first and then hands over to the check of the
 * task, which also refuses fields that belong to the other task. The sample way is the given cell
 * for fill and a searched one for design.
 */
import * as s from '../schema'
import {
  findList,
  type GameStep,
  game,
  hasRepeats,
  isWithin,
  lowDegree,
  on,
  outsideLevel,
  soundingNotes,
  type Way,
} from './kit'

const MOST_PLACES = 24

/**
 * The highest gap is 23 because places are counted from 0 and a carpet has at most 24.
 */
const schema = s.strictObject({
  kind: s.literal('pattern'),
  task: s.enum(['fill', 'design']),
  degrees: s.array(lowDegree).min(2).max(7),
  cols: s.int().min(4).max(8),
  rows: s.int().min(1).max(3),
  cell: s.array(lowDegree).min(2).max(4).optional(),
  gaps: s.array(s.int().min(0).max(23)).min(1).max(6).optional(),
  len: s.int().min(2).max(4).optional(),
  startOn: lowDegree.optional(),
  noRepeat: on,
  unit: s.enum([1, 2, 4]).optional(),
})
export type PatternGame = s.infer<typeof schema>

/**
 * Returns only the first problem found, in the order of the tests below.
 */
function checkCarpet(places: number, cell: number[], gaps: number[], game: PatternGame) {
  const visible = [...Array(places).keys()].filter((place) => !gaps.includes(place))
  if (!isWithin(cell, game.degrees)) return 'pattern cell degrees içinde olmalı'
  if (hasRepeats(gaps) || gaps.some((gap) => gap >= places))
    return 'pattern gaps halının içinde, tekrarsız'
  // Place modulo cell length tells which stone of the cell lies there, running on across the ends
  // of rows. With cell length 2 and places 1 and 3 visible, both give 1, so stone 0 could not be
  // worked out.
  if (new Set(visible.map((place) => place % cell.length)).size < cell.length)
    return 'pattern gaps: hücrenin her taşı halıda en az bir kez görünür kalmalı'
  // The cell must fit twice, otherwise nothing on the carpet shows that it repeats.
  return places < cell.length * 2 ? 'pattern halı hücrenin en az iki katı olmalı' : undefined
}

function checkFill(game: PatternGame, step: GameStep) {
  const { cell, gaps, cols, rows, len, startOn, noRepeat, unit } = game
  const problem =
    cell && gaps
      ? checkCarpet(cols * rows, cell, gaps, game)
      : 'pattern fill için cell ve gaps gerekir'
  if (problem) step.report(problem)
  // Reported in addition to a carpet problem, so a level with both faults gets both messages.
  if (len || startOn || noRepeat || unit)
    step.report('pattern fill adımında len, startOn, noRepeat, unit olmaz')
  if (step.play) step.report('pattern fill adımında play olmaz')
}

function checkDesign(game: PatternGame, { play, report }: GameStep) {
  const { degrees, cell, gaps, cols, rows, len, startOn, noRepeat } = game
  if (!len) report('pattern design için len gerekir')
  if (cell || gaps) report('pattern design adımında cell ve gaps olmaz')
  if (startOn && !degrees.includes(startOn)) report('pattern startOn degrees içinde olmalı')
  if (noRepeat && degrees.length < 2) report('pattern noRepeat için en az 2 taş gerekir')
  // Skipped without len, because that has been reported already.
  if (len && cols * rows < len * 2) report('pattern halı len değerinin en az iki katı olmalı')
  // A missing play counts as having no notes and is reported here too.
  if (soundingNotes(play).length < 2)
    report('pattern design için en az 2 çalan notalı play gerekir')
}

function check(game: PatternGame, step: GameStep) {
  const { task, degrees, cols, rows, cell = [], startOn } = game
  if (hasRepeats(degrees)) step.report('pattern degrees tekrarsız olmalı')
  if (outsideLevel([...degrees, startOn, ...cell], step.allowed))
    step.report('pattern derecesi basamakta yok')
  if (cols * rows > MOST_PLACES) step.report('pattern cols x rows en çok 24')
  if (task === 'fill') checkFill(game, step)
  else checkDesign(game, step)
}

export const patternGame = game({ schema, minutes: 3, check })

/** A pattern that may be repeated. */
export function patternSolution({ degrees, len = 2, startOn, noRepeat }: PatternGame) {
  return findList(degrees, [len], (cell) => {
    // The remainder joins the last stone to the first, since the next copy of the cell follows
    // directly. The cell 1 3 1 therefore repeats at the seam.
    const repeats = cell.some((degree, i) => degree === cell[(i + 1) % cell.length])
    // Without startOn the first stone is compared with itself, so any beginning will do.
    return cell[0] === (startOn ?? cell[0]) && !(noRepeat && repeats)
  })
}

export const patternWay: Way<typeof patternGame> = (game) =>
  game.task === 'fill' ? game.cell : patternSolution(game)
