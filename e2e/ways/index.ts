import { readFileSync } from 'node:fs'
import {
  expandLevels,
  type GameSpec,
  isPadCheck,
  type LessonPack,
  type PackStep,
  type TaskStep,
} from '@tuvo/lessons'
import { sceneOf } from '@tuvo/lessons/solve'
import { askAnswerOf } from '../../src/yol/scene/listen/asks'
import type { Child } from '../child'
import { byDrawing } from './byDrawing'
import { byEar } from './byEar'
import { byHand } from './byHand'
import { inTime } from './inTime'
import { countTo, padsOf, type Ways } from './way'
import { compose, takeDictation } from './writing'

const gameWays: Ways = { ...byEar, ...byHand, ...byDrawing, ...inTime }

const HOME = 60
const OCTAVE = 12

type StepWay = (child: Child, task: TaskStep, pack: LessonPack) => Promise<unknown>

const course = new URL('../../public/packs/zunu-ile-bestecilik/', import.meta.url)

export const readWeek = (week: number): LessonPack =>
  JSON.parse(readFileSync(new URL(`hafta-${String(week).padStart(2, '0')}.json`, course), 'utf8'))

/** What a child does in the steps that are no games. */
const toolWays: { [Tool in NonNullable<TaskStep['tool']>]?: StepWay } = {
  async listen(child, { ask, play = [], answer }) {
    await child.listenTo('yol-play')
    if (ask) await child.touch(`yol-ask-${askAnswerOf(ask, play, answer)}`)
  },
  async pad(child, { check }) {
    if (check && isPadCheck(check)) {
      const { count, first = 1, last = 1 } = check
      return child.touch(...padsOf([first, ...countTo(count - 2).map(() => 3), last]))
    }
    const target = child.page.getByTestId('yol-target').locator('[data-degree]')
    const degrees = await target.evaluateAll((all) => all.map((one) => one.dataset.degree!))
    await child.touch(...padsOf(degrees))
  },
  grid: compose,
  dizek: compose,
  dictation: takeDictation,
}

async function playHomeGame(child: Child, rounds = 3) {
  for (const round of countTo(rounds)) {
    const tune = await child.listenTo(round === 0 ? 'game-play' : 'game-new')
    const isHome = tune.at(-1)!.p % OCTAVE === HOME % OCTAVE
    await child.touch(isHome ? 'game-home' : 'game-away')
  }
}

/**
 * Answers how to ask whether the shown step is done: its peg says so, or has gone with the lesson.
 */
async function watchStep({ page }: Child): Promise<() => Promise<boolean>> {
  const pegs = page.locator('.player-where > .g-pegs > i')
  const now = await pegs.evaluateAll((all) => all.findIndex((peg) => peg.matches('.is-now')))
  return () => pegs.evaluateAll((all, at) => !all[at] || all[at].matches('.is-done'), now)
}

/** Does what a step asks for, until it is won. */
export async function winStep(child: Child, step: PackStep, pack: LessonPack): Promise<void> {
  const isDone = await watchStep(child)
  const winGame = async (game: GameSpec, task: TaskStep) => {
    const win = gameWays[game.kind] as (child: Child, level: object, scene: object) => unknown
    for (const level of expandLevels(game as { levels?: object[] })) {
      await child.until('the game', () => child.page.locator('.game').count())
      const round = await child.sees('level')
      await win(child, level, sceneOf(pack, task))
      const isNext = async () => (await child.sees('level')) !== round
      await child.until('the praise', async () => (await isDone()) || isNext())
    }
  }
  if (step.kind === 'example') await child.touch(child.page.locator('.viewer').getByRole('button'))
  else if (step.kind === 'home_game') await playHomeGame(child, step.rounds)
  else if (step.kind === 'task' && step.game) await winGame(step.game, step)
  else if (step.kind === 'task') await toolWays[step.tool!]!(child, step, pack)
  await child.until('the praise', isDone)
}
