import type { ReactNode } from 'react'
import { beforeAll, describe, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../i18n'
import CountinGame from './countin/CountinGame'
import FreezeGame from './freeze/FreezeGame'
import RainGame from './rain/RainGame'
import RhythmGame from './rhythm/RhythmGame'
import { makeTestEnv } from './testEnv'
import { pass, press, runOnFastTime } from './testTime'

const GLANCE_MS = 25

beforeAll(() => {
  const matchMedia = window.matchMedia.bind(window)
  vi.spyOn(window, 'matchMedia').mockImplementation((query) =>
    matchMedia(query.includes('reduced-motion') ? 'all' : query),
  )
  return initI18n('tr')
})
runOnFastTime()

type Given = ReturnType<typeof makeTestEnv>['given']
const games: [string, (given: Given) => ReactNode, lights: string, pad?: string][] = [
  [
    'rain',
    (given) => <RainGame {...given} play={[1, 3, 5, 1, 1, 3]} config={{ kind: 'rain' }} />,
    '.fall-row .is-lit',
  ],
  [
    'rhythm',
    (given) => <RhythmGame {...given} config={{ kind: 'rhythm', pattern: [2, 2, 4, -2, 2] }} />,
    '.sound-block.is-lit',
    'yol-rhythm-pad',
  ],
  [
    'freeze',
    (given) => <FreezeGame {...given} config={{ kind: 'freeze', pattern: [1, 1, 0, 1, 0, 1] }} />,
    '.freeze-cell.is-now:not(.is-rest)',
    'yol-freeze-pad',
  ],
  [
    'countin',
    (given) => <CountinGame {...given} config={{ kind: 'countin', levels: [{ keep: 5 }] }} />,
    '.countin-beats .is-now',
    'yol-countin-pad',
  ],
]

describe.each([150, 350])(
  'where nothing may move, touches %i ms after each light',
  (reactionMs) => {
    test.each(games)('win %s', async (name, show, lights, pad) => {
      const { env, given } = makeTestEnv()
      await render(show(given))
      await press(`yol-${name}-start`)
      let lit: Element | null = null
      let touches: { ms: number; pad: string }[] = []
      while (env.onOk.mock.calls.length + env.onNo.mock.calls.length === 0) {
        await pass(GLANCE_MS)
        await new Promise(requestAnimationFrame)
        const now = performance.now()
        const light = document.querySelector(lights)
        const next =
          pad ?? document.querySelector<HTMLElement>('.mini-pad .is-glow')?.dataset.testid
        if (light && light !== lit && next) touches.push({ ms: now + reactionMs, pad: next })
        lit = light
        for (const touch of touches.filter(({ ms }) => ms <= now)) await press(touch.pad)
        touches = touches.filter(({ ms }) => ms > now)
      }
      expect(env.onNo).not.toHaveBeenCalled()
    })
  },
)
