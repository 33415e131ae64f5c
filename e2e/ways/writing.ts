import { type GridCheck, isDictationCheck, type LessonPack, type TaskStep } from '@tuvo/lessons'
import { sceneOf } from '@tuvo/lessons/solve'
import { checkMelodyRules } from '../../src/yol/compose/rules'
import type { Child, Spot } from '../child'
import { countTo, middleOf } from './way'

/** Tunes that children think of; one of them keeps the rules of each step. */
const ideas = [
  [1, 3, 5, 1],
  [1, 5, 3, 1],
  [1, 3, 1, 5],
  [1, 3, 5, 3, 1],
  [1, 2, 3, 4, 3, 2, 1],
  [1, 3, 5, 8, 5, 1],
  [1, 3, 5, 6, 5, 1],
  [5, 6, 7, 5, 6, 8],
  [1, 2, 3, 1, 2, 3],
  [1, 2, 3, 2, 3, 4],
  [3, 4, 5, 1, 2, 3],
  [1, 2, 3, 4, 3, 2, 3, 1],
  [1, 2, 3, 5, 4, 1, 2, 3],
]

/** The pitches of a dictation's rows from the top, and how long one of its squares lasts. */
const DICTATED = [67, 65, 64, 62, 60]
const DICTATED_SQUARE_SEC = 0.75 / 4

/** A stone on the board; rows count from the top. */
interface Stone {
  row: number
  step: number
  len: number
}

interface Board {
  rows: number
  steps: number
}

function tuneFor(check: GridCheck, pads: number[], { rows, steps }: Board): Stone[] {
  const { match, starts, long = 0, lastLen = 1 } = check
  const isRight = (idea: number[]) =>
    idea.every((degree) => pads.includes(degree)) && !checkMelodyRules(idea, check)
  const tune = match ?? ideas.find(isRight)!
  const room = Math.min(2, Math.floor(steps / tune.length))
  return tune.map((degree, at) => ({
    row: rows - 1 - pads.indexOf(degree),
    step: starts?.[at] ?? at * room,
    len: Math.max(at < long ? 2 : 1, at === tune.length - 1 ? lastLen : 1),
  }))
}

const stonesOn = (child: Child): Promise<Stone[]> =>
  child.page.locator('.board-row').evaluateAll((rows) =>
    rows.flatMap((row, at) =>
      [...row.querySelectorAll<HTMLElement>('.board-note')].map(({ style }) => ({
        row: at,
        step: Number(style.getPropertyValue('--step')),
        len: Number(style.getPropertyValue('--len')),
      })),
    ),
  )

/** Writes a tune on the board: takes away what isn't in it, and lays what is missing. */
async function write(child: Child, tune: Stone[], { rows, steps }: Board): Promise<void> {
  const board = child.page.locator('.board-steps')
  const spotOf = (row: number, step: number): Spot => [middleOf(step, steps), middleOf(row, rows)]
  const missingIn = (stones: Stone[]) => {
    const keys = stones.map((stone) => JSON.stringify(stone))
    return (stone: Stone) => !keys.includes(JSON.stringify(stone))
  }
  const before = await stonesOn(child)
  for (const { row, step } of before.filter(missingIn(tune)))
    await child.touchOn(board, spotOf(row, step))
  for (const { row, step, len } of tune.filter(missingIn(before))) {
    if (len === 1) await child.touchOn(board, spotOf(row, step))
    else await child.draw(board, [spotOf(row, step), spotOf(row, step + len - 1)])
  }
}

/** Writes a tune that keeps the step's rules, and plays or saves it. */
export async function compose(child: Child, task: TaskStep, pack: LessonPack): Promise<void> {
  const check = (task.check ?? {}) as GridCheck
  const { pads, cycle } = sceneOf(pack, task)
  const board = { rows: pads.length, steps: cycle.squares }
  const rows = child.page.locator('.board-row')
  await child.until('the board', async () => (await rows.count()) === board.rows)
  await write(child, tuneFor(check, pads, board), board)
  const buttons = child.page.locator('.inline-actions').getByRole('button')
  await child.touch(buttons.nth(check.saved ? 1 : 0))
}

/** Writes dictations by ear. */
export async function takeDictation(child: Child, { check }: TaskStep): Promise<void> {
  const rounds = check && isDictationCheck(check) ? check.rounds : 1
  for (const _ of countTo(rounds)) {
    const notes = await child.listenTo('dictation-start')
    const stones = notes.map(({ p, at }) => ({
      row: DICTATED.indexOf(p),
      step: Math.round(at / DICTATED_SQUARE_SEC),
      len: 1,
    }))
    await write(child, stones, { rows: DICTATED.length, steps: 16 })
    await child.touch('dictation-check')
  }
}
