import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import BeatGame from './BeatGame'

const PASS_MS = 8 * 250

beforeAll(() => initI18n('tr'))
runOnFastTime()

test('a beat wins once it was heard whole, without a change in between', async () => {
  const { env, given } = makeTestEnv()
  const pack = { ...given.pack, cycleId: 'c8' as const }
  const config = { kind: 'beat' as const, rows: ['kick' as const, 'clap' as const], min: 2 }
  await render(<BeatGame {...given} pack={pack} config={config} />)
  await press('yol-beat-kick-0')
  expect(env.audio.drum).toHaveBeenCalledExactlyOnceWith('kick')
  await press('yol-beat-play')
  await pass(PASS_MS)
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith('En az 2 vuruş koy.')

  await pass(PASS_MS / 2)
  await press('yol-beat-clap-2')
  await pass(PASS_MS / 2)
  expect(env.onOk).not.toHaveBeenCalled()
  await pass(PASS_MS)
  expect(env.onOk).toHaveBeenCalledOnce()
  expect(page.getByTestId('yol-beat').element().getAttribute('data-running')).toBe('false')
})
