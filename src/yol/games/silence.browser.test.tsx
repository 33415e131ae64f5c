import type { ReactNode } from 'react'
import { beforeAll, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../i18n'
import AnchorGame from './anchor/AnchorGame'
import ModeGame from './mode/ModeGame'
import MoodsortGame from './moodsort/MoodsortGame'
import StampGame from './stamp/StampGame'
import { makeTestEnv } from './testEnv'
import { pass, press, runOnFastTime } from './testTime'
import WeatherGame from './weather/WeatherGame'

const isRunning = vi.hoisted(() => vi.fn(async () => true))
vi.mock('@tuvo/dsp', async (original) => ({
  ...(await original<typeof import('@tuvo/dsp')>()),
  ensureAudioRunning: isRunning,
}))

beforeAll(() => initI18n('tr'))
runOnFastTime()

type Given = ReturnType<typeof makeTestEnv>['given']
const stamp = { motif: [3, 2, 1], cols: 3, shifts: [0], count: 1 }
/** What is touched before the game plays, and what has to be heard. */
const games: [string, (given: Given) => ReactNode, string[], string[]][] = [
  [
    'stamp',
    (given) => <StampGame {...given} config={{ kind: 'stamp', levels: [stamp] }} />,
    ['yol-stamp-cell-0-0'],
    ['yol-stamp-play'],
  ],
  [
    'weather',
    (given) => (
      <WeatherGame {...given} config={{ kind: 'weather', levels: [{ tune: [1, 3, 5] }] }} />
    ),
    ['yol-weather-cloud-3'],
    ['yol-weather-play'],
  ],
  [
    'moodsort',
    (given) => (
      <MoodsortGame
        {...given}
        config={{ kind: 'moodsort', levels: [{ bubbles: [{ mode: 'major', shape: [1, 3] }] }] }}
      />
    ),
    [],
    ['yol-moodsort-bubble-0', 'yol-moodsort-major'],
  ],
  [
    'anchor',
    (given) => (
      <AnchorGame
        {...given}
        config={{
          kind: 'anchor',
          levels: [{ segments: [{ notes: [3, 5], options: [1, 2] }] }],
        }}
      />
    ),
    ['yol-anchor-1'],
    ['yol-anchor-play'],
  ],
  [
    'mode',
    (given) => <ModeGame {...given} play={[1, 3, 5]} config={{ kind: 'mode', task: 'turn' }} />,
    ['yol-mode-sad'],
    ['yol-mode-play'],
  ],
]

async function touch(toys: string[]) {
  for (const toy of toys) {
    await press(toy)
    await pass(3000)
  }
}

test.each(games)('%s judges only what could be heard', async (_, show, before, play) => {
  const { env, given } = makeTestEnv('ravelo')
  await render(show(given))
  await touch(before)
  isRunning.mockResolvedValue(false)
  await touch(play)
  expect(env.onOk).not.toHaveBeenCalled()
  expect(env.onNo).not.toHaveBeenCalled()
  await expect.element(page.getByTestId('yol-tap-note')).toBeVisible()

  isRunning.mockResolvedValue(true)
  await touch(play)
  expect(env.onOk).toHaveBeenCalledOnce()
  await expect.element(page.getByTestId('yol-tap-note')).not.toBeInTheDocument()
})

test('nobody has to guess between two versions of a tune that were not heard', async () => {
  const { given } = makeTestEnv('ravelo')
  isRunning.mockResolvedValue(false)
  await render(<ModeGame {...given} play={[1, 3, 5]} config={{ kind: 'mode', task: 'ear' }} />)
  const heard = () => page.getByTestId('yol-mode').element().getAttribute('data-heard')
  const versions = ['yol-mode-play-0', 'yol-mode-play-1']
  await touch([...versions, ...versions])
  expect(heard()).toBe('false,false')
  await expect.element(page.getByTestId('yol-tap-note')).toBeVisible()

  isRunning.mockResolvedValue(true)
  await touch(versions)
  expect(heard()).toBe('true,true')
})
