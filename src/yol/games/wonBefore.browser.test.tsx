import { loadWeekPack } from '@tuvo/lessons'
import { type ComponentType, Suspense } from 'react'
import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../i18n'
import type { GameConfig, GameKind, GameProps } from '../kit'
import { games } from '.'
import { makeTestEnv } from './testEnv'

beforeAll(() => initI18n('tr'))

const WEEKS = Array.from({ length: 16 }, (_, index) => index + 1)

/** The steps of the course with a game of this kind. */
async function stepsWith(kind: GameKind) {
  const packs = await Promise.all(WEEKS.map((week) => loadWeekPack(week)))
  return packs.flatMap((loaded) => {
    if (!loaded.ok) return []
    return loaded.pack.steps.flatMap((step) =>
      step.kind === 'task' && step.game?.kind === kind
        ? { pack: loaded.pack, game: step.game, play: step.play ?? [] }
        : [],
    )
  })
}

const screenOf = (kind: GameKind) => games[kind].Screen as ComponentType<GameProps<GameKind>>

test.each<GameKind>(['gap', 'jigsaw', 'ladder', 'ending', 'bridge', 'trace', 'arrows'])(
  '%s shows its solution to whoever comes back',
  async (kind) => {
    const Game = screenOf(kind)
    const steps = await stepsWith(kind)
    expect(steps).not.toHaveLength(0)
    for (const { pack, game, play } of steps) {
      const { env } = makeTestEnv(pack.level)
      const won = { env: { ...env, isDone: true }, week: pack.week, pack, play }
      const screen = await render(
        <Suspense>
          <Game {...won} config={game} />
        </Suspense>,
      )
      const area = page.getByTestId(`yol-${kind}`)
      await expect.element(area).toBeVisible()
      const open = area.element().querySelectorAll('.slot-place > [aria-hidden], .dn-slot')
      expect(open).toHaveLength(0)
      await screen.unmount()
    }
  },
)

type Returned = GameConfig<'mode' | 'tempo' | 'applause' | 'program' | 'medley'>

test.each<[Returned, part: string, fact: string, value: string]>([
  [{ kind: 'mode', task: 'turn', levels: [{ tune: [1, 3, 1] }] }, 'yol-mode', 'data-minor', 'true'],
  [{ kind: 'tempo', task: 'match', bpm: 100 }, 'yol-tempo', 'data-bpm', '100'],
  [{ kind: 'tempo', task: 'change', start: 100 }, 'yol-tempo', 'data-bpm', '59'],
  [
    { kind: 'applause', levels: [{ tune: [1, 3, 5] }] },
    'yol-applause-meter',
    'aria-valuenow',
    '100',
  ],
  [
    { kind: 'program', levels: [{ count: 2, startQuiet: true, endLoud: true }] },
    'yol-program-rows',
    'data-issue',
    '',
  ],
  [
    { kind: 'medley', levels: [{ pieces: 2, slots: 1, rule: { type: 'home' } }] },
    'yol-medley',
    'data-picked',
    '2',
  ],
])('%j is as it was when it was won', async (config, part, fact, value) => {
  const Game = screenOf(config.kind)
  const { env, given } = makeTestEnv('ravelo')
  await render(
    <Suspense>
      <Game {...given} env={{ ...env, isDone: true }} config={config} />
    </Suspense>,
  )
  await expect.element(page.getByTestId(part)).toHaveAttribute(fact, value)
})
