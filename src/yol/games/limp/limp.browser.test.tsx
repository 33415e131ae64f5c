import { beforeAll, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import LimpGame from './LimpGame'

/** Three groups of 2, 2 and 3 steps of 250 ms. */
const config = { kind: 'limp' as const, grouping: [2, 2, 3] as (2 | 3)[], bars: 2 }
const BAR_MS = 7 * 250
/** Each step is a double tap, as small children make them. */
const feet = ['yol-limp-left', 'yol-limp-right'].map((foot) => async () => {
  await press(foot)
  await press(foot)
})
const keys = ['{ArrowLeft}', '{ArrowRight}'].map((key) => () => userEvent.keyboard(key))

beforeAll(() => initI18n('tr'))
runOnFastTime()

async function walkBar(isClean = true, steps = feet) {
  for (const [group, ms] of [500, 500, 750].entries()) {
    if (isClean || group > 0) await steps[group % 2]()
    await pass(ms)
  }
}

test('two clean bars in a row win at once', async () => {
  const { env, given } = makeTestEnv()
  await render(<LimpGame {...given} config={config} />)
  await press('yol-limp-start')
  await pass(BAR_MS)
  await walkBar()
  await walkBar(false)
  expect(env.onNo).not.toHaveBeenCalled()
  await walkBar()
  await walkBar()
  await pass(300)
  expect(env.onOk).toHaveBeenCalledOnce()
})

test('the last bars of the walk count too, and the arrow keys walk as well', async () => {
  const { env, given } = makeTestEnv()
  await render(<LimpGame {...given} config={config} />)
  await press('yol-limp-start')
  await pass(4 * BAR_MS)
  await walkBar(true, keys)
  await walkBar(true, keys)
  await pass(1500)
  expect(env.onOk).toHaveBeenCalledOnce()
  expect(env.onNo).not.toHaveBeenCalled()
})

test('who does not walk hears at the end what to do', async () => {
  const { env, given } = makeTestEnv()
  await render(<LimpGame {...given} config={config} />)
  await press('yol-limp-start')
  await pass(6 * BAR_MS + 1500)
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith('Her grubun başında bas.')
  await expect.element(page.getByTestId('yol-limp-start')).toHaveAttribute('aria-disabled', 'false')
})
