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
  toDegreeNote,
  totalLength,
  WEEK_COUNT,
} from '@tuvo/lessons'
import { cycleById, levelRows } from '@tuvo/theory'
import { expect, test } from 'vitest'
import { iconForGlyph } from '../components/ikon'
import { checkMelodyRules, checkRhythmRules } from './compose/rules'
import { noteStarts } from './games/layers/rules'
import { rowForDegree } from './kit/stones'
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

/** Tries tunes by chance until one keeps the rules; nothing when none does. */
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
  if (check && isGridCheck(check)) {
    if (!writtenTune(check, pack, pack.week)) return 'no tune passes the check'
    // The model would be squeezed onto the board, and its copy sound faster.
    if (check.match && totalLength(play.map(toDegreeNote)) > cycleById(pack.cycleId).steps)
      return 'the tune to copy is longer than its board'
  }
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

/** The basses that a child may put under a tune, place by place, and how many squares each lasts. */
function offeredBass({ game, play = [] }: TaskStep): [squares: number, choices: number[][]] {
  const squares = totalLength(noteStarts(play))
  if (game?.kind === 'layers') {
    const { slots, bass, startOn, endOn } = game
    const choices = Array.from({ length: slots }, (_, slot) => {
      const given = slot === 0 ? startOn : slot === slots - 1 ? endOn : undefined
      return given ? [given] : bass
    })
    return [squares / slots, choices]
  }
  if (game?.kind !== 'pattern' || game.task !== 'design') return [squares, []]
  const { unit = 2, len = 2, startOn, noRepeat, degrees } = game
  const others = degrees.filter((degree) => !noRepeat || degree !== startOn)
  const choices = Array.from({ length: Math.ceil(squares / unit) }, (_, at) =>
    startOn && at % len === 0 ? [startOn] : others,
  )
  return [unit, choices]
}

test('no bass that a game praises lies a semitone off its tune', () => {
  for (const { week, level, scaleId, steps } of weeks)
    for (const [index, step] of steps.entries()) {
      if (step.kind !== 'task') continue
      const rows = levelRows(level, scaleId)
      const pitchOf = (degree: number) => rowForDegree(rows, degree)?.p ?? 0
      const [squares, choices] = offeredBass(step)
      const clashes = noteStarts(step.play ?? []).flatMap(({ d, start }) =>
        (choices[Math.floor(start / squares)] ?? [])
          .filter((bass) => [1, 11].includes((pitchOf(d) - pitchOf(bass) + 24) % 12))
          .map((bass) => `week ${week}, step ${index + 1}: ${d} over ${bass}`),
      )
      expect(clashes).toEqual([])
    }
})

test('what was learned begins with a small letter, as it stands after a colon', () => {
  const sentences = weeks.flatMap(({ learned }) => (learned ? Object.values(learned) : []))
  expect(sentences.filter((text) => !/^\p{Ll}/u.test(text))).toEqual([])
})
