import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import HoldGame from './HoldGame'

/** Blocks at 0, 700, 1050 and 1400 ms, after a count of 1050 ms. */
const seq = ['long' as const, 'short' as const, 'rest' as const, 'short' as const]
const COUNT_MS = 1050
const LENGTH_MS = 1750

beforeAll(() => initI18n('tr'))
runOnFastTime()

async function send(type: string) {
  const pad = page.getByTestId('yol-hold-pad').element()
  pad.dispatchEvent(new PointerEvent(type, { bubbles: true, isPrimary: true, pointerId: 7 }))
  await pass(1)
}

async function playRun(touches: [from: number, ms: number][]) {
  await press('yol-hold-start')
  let now = -COUNT_MS
  for (const [from, ms] of touches) {
    await pass(from - now)
    await send('pointerdown')
    await pass(ms)
    await send('pointerup')
    now = from + ms + 2
  }
  await pass(LENGTH_MS + 500 - now)
}

test.each<[string, [number, number][], string | undefined]>([
  [
    'all is right',
    [
      [0, 600],
      [700, 100],
      [1400, 100],
    ],
    undefined,
  ],
  [
    'a long block is only tapped, and one missed',
    [
      [0, 100],
      [700, 100],
    ],
    "Uzun seslerde pad'e daha uzun bas.",
  ],
  ['nothing is touched', [], 'Blok çizgiye gelince bas.'],
  [
    'a short block is held into the rest',
    [
      [0, 600],
      [700, 500],
      [1400, 340],
    ],
    'Kısa seslerde çabuk dokun.',
  ],
  [
    'the rest is touched',
    [
      [0, 600],
      [1050, 100],
      [1400, 100],
    ],
    "Susta elini pad'den çek.",
  ],
])('a run in which %s', async (_, touches, refusal) => {
  const { env, given } = makeTestEnv()
  await render(<HoldGame {...given} config={{ kind: 'hold', levels: [{ seq }] }} />)
  await playRun(touches)
  expect(env.onNo.mock.calls).toEqual(refusal ? [[refusal]] : [])
  expect(env.onOk).toHaveBeenCalledTimes(refusal ? 0 : 1)
})

test('the note ends with the touch, also when the window loses the finger', async () => {
  const { env, given } = makeTestEnv()
  await render(<HoldGame {...given} config={{ kind: 'hold', levels: [{ seq }] }} />)
  await send('pointerdown')
  const silence = env.audio.hold.mock.results[0].value
  expect(silence).not.toHaveBeenCalled()
  window.dispatchEvent(new Event('blur'))
  expect(silence).toHaveBeenCalledOnce()
  await press('yol-hold-hear')
  await send('pointerdown')
  expect(env.audio.hold).toHaveBeenCalledOnce()
})
