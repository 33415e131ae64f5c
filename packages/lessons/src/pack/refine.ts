import { checkGame } from '../games'
import { degreesOf, type Report } from '../games/kit'
import type { Issue } from '../schema'
import { isDictationCheck, isGridCheck, isPadCheck, type PackCheck } from './check'
import { levelDegrees } from './level'
import { type LessonPack, packFields, type TaskStep } from './schema'

/** The check's own degrees, which the level must have like those of the tune. */
function checkedDegrees(check: PackCheck | undefined): (number | undefined)[] {
  if (!check || isDictationCheck(check)) return []
  if (isPadCheck(check)) return [check.first, check.last]
  const { lastDegree, lastNot, lastExact, uses, match = [] } = check
  return [lastDegree, lastNot, lastExact, uses, ...match]
}

function checkQuestion({ tool, play, ask, options, answer }: TaskStep, report: Report): void {
  if (ask && (tool !== 'listen' || !play))
    report('ask yalnız play içeren tool "listen" ile kullanılır')
  const hasAnswer = answer !== undefined
  if (ask === 'choice') {
    if (!options || !hasAnswer || answer >= options.length)
      report('ask "choice" için options ve options içinde bir answer gerekir')
  } else if (options || (hasAnswer && !ask))
    report('options yalnız ask "choice" ile, answer yalnız ask ile kullanılır')
  else if (hasAnswer && answer > 1) report('bu ask türünde answer 0 ya da 1 olmalı')
}

function checkJudging({ tool, target, check }: TaskStep, report: Report): void {
  if (!check) return
  if (isPadCheck(check) && (tool !== 'pad' || target))
    report('count/first/last içeren check yalnız hedefsiz (target yok) tool "pad" ile kullanılır')
  if (isDictationCheck(check) && tool !== 'dictation')
    report('rounds içeren check yalnız tool "dictation" ile kullanılır')
  if (isGridCheck(check) && tool !== 'grid' && tool !== 'dizek')
    report('Grid check (tiles, lens, ...) yalnız tool "grid" ya da "dizek" ile kullanılır')
}

function checkGameStep(step: TaskStep, allowed: number[], report: Report): void {
  const { tool, game } = step
  if ((tool === 'game') !== Boolean(game)) report('tool "game" ile game birlikte verilmeli')
  if (!game) return
  if (step.target || step.check) report('game adımında target ya da check olmaz')
  checkGame(game, step.play, allowed, report)
}

function checkTask(step: TaskStep, pack: LessonPack, allowed: number[], report: Report): void {
  const { tool, play, target = [], check } = step
  const degrees = degreesOf(play ?? [])
  if (step.target && tool !== 'pad') report('target yalnız tool "pad" ile kullanılır')
  if (tool === 'listen' && !play) report('tool "listen" için play gerekir')
  checkQuestion(step, report)
  checkJudging(step, report)
  if (play && !degrees.some(Boolean)) report('play yalnız sus olamaz')
  checkGameStep(step, allowed, report)
  const named = [...degrees, ...target, ...checkedDegrees(check)]
  const foreign = named.filter((degree) => degree && !allowed.includes(degree))
  if (foreign.length > 0)
    report(`${pack.level} basamağında olmayan derece: ${[...new Set(foreign)].join(', ')}`)
}

/** The rules that concern several fields. Each step is checked to its end, to report all faults. */
function checkPack(pack: LessonPack, issues: Issue[]): void {
  const allowed = levelDegrees(pack.level)
  const homework = pack.steps.flatMap((step, i) =>
    step.kind === 'task' && step.homework ? [i] : [],
  )
  if (homework.some((i) => i !== pack.steps.length - 1))
    issues.push({ path: ['steps'], message: 'ödev adımı tek ve son adım olmalı' })
  pack.steps.forEach((step, i) => {
    if (step.kind !== 'task') return
    checkTask(step, pack, allowed, (message) => issues.push({ path: ['steps', i], message }))
  })
}

/** The rules run only once every field is right by itself, so they meet no value out of bounds. */
export const lessonPackSchema = packFields.check(checkPack)
