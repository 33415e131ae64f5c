import { loadWeekPack } from '@tuvo/lessons'
import { type ComponentType, Suspense } from 'react'
import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../i18n'
import type { GameKind, GameProps } from '../kit'
import { HeadInfoProvider, useSaidTask } from '../kit/HeadInfo'
import { games } from '.'
import { makeTestEnv } from './testEnv'
import { TestRoom } from './testRoom'

beforeAll(() => initI18n('tr'))

const Zunu = () => {
  const task = useSaidTask()
  return <output data-testid="zunu">{task?.isNew && task.text}</output>
}

/** A game of the course that begins with one of its later rounds. */
async function gameFrom(week: number, kind: GameKind, round: number, nth: number) {
  const loaded = await loadWeekPack(week)
  if (!loaded.ok) throw new Error(`week ${week} can't be read`)
  const { pack } = loaded
  const step = pack.steps.filter((step) => step.kind === 'task' && step.game?.kind === kind)[nth]
  if (step?.kind !== 'task' || !step.game) throw new Error(`week ${week} has no ${kind}`)
  const { levels: all = [] }: { kind: GameKind; levels?: unknown[] } = step.game
  const levels = [...all.slice(round), ...all.slice(0, round)]
  const { env } = makeTestEnv(pack.level)
  const config = { ...step.game, levels } as GameProps<GameKind>['config']
  return { env, config, pack, week, play: step.play ?? [] }
}

const zunu = page.getByTestId('zunu')

async function showGame(week: number, kind: GameKind, round: number, nth = 0) {
  const Game = games[kind].Screen as ComponentType<GameProps<GameKind>>
  const given = await gameFrom(week, kind, round, nth)
  await render(
    <HeadInfoProvider>
      <Zunu />
      <TestRoom>
        <Suspense>
          <Game {...given} />
        </Suspense>
      </TestRoom>
    </HeadInfoProvider>,
  )
}

test.each<[number, GameKind, number, string]>([
  [1, 'nest', 1, '3 taşa'],
  [2, 'train', 1, 'boş vagon'],
  [3, 'climb', 1, 'Renk yok'],
  [6, 'proof', 1, 'eksiği ekle'],
  [8, 'program', 1, 'İki hızlı parça yan yana olmasın. İlk parça kısık'],
  [9, 'newcolor', 1, '6 ya da 7'],
  [9, 'elevator', 1, '2 ses'],
  [10, 'hunt', 1, 'başka taştan'],
  [10, 'stamp', 0, 'sonuncusu evde bitsin'],
  [12, 'swap', 1, 'bas sende'],
  [14, 'sandwich', 1, 'benzemesin'],
  [15, 'translate', 3, 'Daha uzunsa'],
  [16, 'applause', 1, 'Sonu gür'],
])('Zunu says what week %i’s %s wants in round %i', async (week, kind, round, words) => {
  await showGame(week, kind, round)
  await expect.element(zunu).toHaveTextContent(words)
})

test('Zunu says how the train goes once its wagons are written', async () => {
  await showGame(14, 'form', 0, 1)
  await expect.element(zunu).toHaveTextContent('')
  for (const pad of [1, 2, 3, 5, 3, 2]) {
    await page.getByTestId(`yol-pad-${pad}`).click()
    await new Promise((resolve) => setTimeout(resolve, 350))
  }
  await expect.element(zunu).toHaveTextContent('Başta A, Sonda A')
})
