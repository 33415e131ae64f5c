import { readFileSync } from 'node:fs'
import { seededRandom } from '@tuvo/kiremo'
import {
  type GridCheck,
  isGridCheck,
  type LessonPack,
  lessonPackSchema,
  levelDegrees,
  packUrl,
  type TaskStep,
  WEEK_COUNT,
} from '@tuvo/lessons'
import { cycleById } from '@tuvo/theory'
import { expect, test } from 'vitest'
import { iconForGlyph } from '../components/ikon'
import { checkMelodyRules, checkRhythmRules } from './compose/checks'
import { askAnswerOf } from './scene/listen/asks'

function readWeek(week: number): LessonPack {
  const parsed = lessonPackSchema.safeParse(
    JSON.parse(readFileSync(`public/${packUrl(week)}`, 'utf8')),
  )
  if (!parsed.success) throw new Error(`week ${week}: ${parsed.error.issues[0]?.message}`)
  return parsed.data
}

const weeks = Array.from({ length: WEEK_COUNT }, (_, i) => readWeek(i + 1))

const TRIES = 50_000

/** What some patient child would sooner or later place, or nothing. */
function writtenTune(check: GridCheck, { level, cycleId }: LessonPack, seed: number) {
  const random = seededRandom(seed)
  const below = (count: number) => Math.floor(random() * count)
  const { steps: cycleSteps } = cycleById(cycleId)
  const degrees = levelDegrees(level)
  const least = check.match?.length ?? check.tiles ?? check.minTiles ?? check.starts?.length ?? 3
  for (let i = 0; i < TRIES; i++) {
    const count = Math.min(cycleSteps, least + (check.match || check.tiles ? 0 : below(5)))
    const tune = check.match ?? Array.from({ length: count }, () => degrees[below(degrees.length)])
    if (checkMelodyRules(tune, check)) continue
    const steps = Array.from({ length: cycleSteps }, (_, step) => step)
    while (steps.length > count) steps.splice(below(steps.length), 1)
    const lens = steps.map((step, at) => 1 + below((steps[at + 1] ?? cycleSteps) - step))
    if (!checkRhythmRules({ starts: steps, lens, cycleSteps }, check)) return tune
  }
  return undefined
}

function faultOf(step: TaskStep, pack: LessonPack): string | undefined {
  const { ask, play = [], answer, check } = step
  if (ask && askAnswerOf(ask, play, answer) === undefined) return 'no answer is right'
  if (check && isGridCheck(check) && !writtenTune(check, pack, pack.week))
    return 'no tune passes the check'
  if (step.icon && !iconForGlyph(step.icon)) return `${step.icon} has no drawing`
  return undefined
}

test.each(weeks.map((pack) => [pack.week, pack] as const))(
  'every task of week %i can be done',
  (_, pack) => {
    const faults = pack.steps.map((step) => step.kind === 'task' && faultOf(step, pack))
    expect(faults.filter(Boolean)).toEqual([])
  },
)

test('a child has saved a piece of the week before a game asks for one', () => {
  for (const { week, steps } of weeks) {
    const asks = steps.findIndex(
      (step) => step.kind === 'task' && step.game && 'fromLesson' in step.game,
    )
    const saves = steps.findIndex(
      (step) => step.kind === 'task' && step.check && isGridCheck(step.check) && step.check.saved,
    )
    if (asks >= 0) expect([week, saves >= 0 && saves < asks]).toEqual([week, true])
  }
})
