import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import RainGame from './RainGame'

const game = page.getByTestId('yol-rain')
/** Four beats of three squares. */
const COUNT_MS = 4 * 750

beforeAll(() => initI18n('tr'))
runOnFastTime()

/** Starts a run and touches the pads at these times after its zero. */
async function playRun(taps: [ms: number, pad: number][]) {
  await press('yol-rain-start')
  await pass(COUNT_MS)
  let now = 0
  for (const [ms, pad] of taps) {
    await pass(ms - now)
    now = ms
    await press(`yol-rain-pad-${pad}`)
  }
  await pass(6000)
}

test.each([
  [
    'caught in time',
    [
      [0, 1],
      [560, 3],
      [900, 5],
    ],
    undefined,
  ],
  [
    'touched twice each',
    [
      [0, 1],
      [120, 1],
      [560, 3],
      [680, 3],
      [900, 5],
      [1020, 5],
    ],
    undefined,
  ],
  ['too late', [[0, 1]], "Taş pad'e inince dokun. Bir daha dene."],
  [
    'drummed on all',
    [
      [0, 1],
      [100, 3],
      [150, 5],
      [200, 3],
    ],
    'Yalnız taş inince dokun. Bir daha dene.',
  ],
] as [string, [number, number][], string | undefined][])('a tune %s', async (_, taps, refusal) => {
  const { env, given } = makeTestEnv()
  await render(<RainGame {...given} play={[1, 3, 5]} config={{ kind: 'rain' }} />)
  await playRun(taps)
  expect(env.onNo.mock.calls).toEqual(refusal ? [[refusal]] : [])
  expect(env.onOk).toHaveBeenCalledTimes(refusal ? 0 : 1)
})

test('a slow try is never judged, and the next one has the right speed', async () => {
  const { env, given } = makeTestEnv()
  await render(<RainGame {...given} play={[1, 3]} config={{ kind: 'rain', practice: true }} />)
  expect(game.element().dataset.speed).toBe('slow')
  await playRun([])
  await pass(9000)
  await expect
    .element(page.getByTestId('yol-rain-status'))
    .toHaveTextContent('Güzel! Şimdi gerçek hızda dene.')
  expect(game.element().dataset.speed).toBe('normal')
  expect(env.onNo).not.toHaveBeenCalled()
})
