import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import RhythmGame from './RhythmGame'

/** Blocks at 0, 250, 500 and 1250 ms, after four beats of 750 ms. */
const config = { kind: 'rhythm' as const, pattern: [1, 1, 2, -1, 2] }
const COUNT_MS = 3000

beforeAll(() => initI18n('tr'))
runOnFastTime()

async function playRun(taps: number[]) {
  await press('yol-rhythm-start')
  await pass(COUNT_MS)
  let now = 0
  for (const ms of taps) {
    await pass(ms - now)
    now = ms
    await press('yol-rhythm-pad')
  }
  await pass(4000)
}

test.each([
  ['every block is met', [0, 250, 500, 1250], undefined],
  ['half of them are late', [0, 250, 900, 1600], 'Olmadı. Çizgiyle birlikte vur.'],
  [
    'all is drummed on',
    Array.from({ length: 20 }, (_, index) => index * 60),
    'Olmadı. Yalnız bloklarda vur.',
  ],
])('a run in which %s', async (_, taps, refusal) => {
  const { env, given } = makeTestEnv()
  await render(<RhythmGame {...given} config={config} />)
  await playRun(taps)
  expect(env.onNo.mock.calls).toEqual(refusal ? [[refusal]] : [])
  expect(env.onOk).toHaveBeenCalledTimes(refusal ? 0 : 1)
})

test('touches before the run has begun are no mistakes, and a block shows at once that it is met', async () => {
  const { given } = makeTestEnv()
  await render(<RhythmGame {...given} config={config} />)
  await press('yol-rhythm-pad')
  await press('yol-rhythm-start')
  await pass(1000)
  await press('yol-rhythm-pad')
  await pass(COUNT_MS - 1000)
  await press('yol-rhythm-pad')
  await expect.element(page.getByTestId('yol-block-0')).toHaveClass('is-hit')
})

test('the example plays by itself only before the first run', async () => {
  const { env, given, heard } = makeTestEnv()
  const waiting = { ...given, env: { ...env, autoPlayMs: 1000 } }
  const screen = await render(<RhythmGame {...waiting} config={config} />)
  await playRun([])
  await pass(2000)
  expect(heard).toHaveLength(1)
  await screen.unmount()

  await render(<RhythmGame {...waiting} config={config} />)
  await pass(1500)
  expect(heard).toHaveLength(2)
})
