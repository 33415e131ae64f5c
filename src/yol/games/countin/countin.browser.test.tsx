import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import CountinGame from './CountinGame'

const BEAT_MS = 750
const status = page.getByTestId('yol-countin-status')

beforeAll(() => initI18n('tr'))
runOnFastTime()

/** Taps on these beats after the count, and waits for the verdict. */
async function keepBeat(beats: number[]) {
  await press('yol-countin-start')
  await pass(4 * BEAT_MS)
  for (let beat = 0; beat <= 6; beat++) {
    if (beats.includes(beat)) await press('yol-countin-pad')
    await pass(BEAT_MS)
  }
  await pass(1500)
}

test('each level waits for its start, and the last note may be a long one', async () => {
  const { env, given } = makeTestEnv()
  const levels = [
    { keep: 4, bpm: 80 },
    { keep: 4, bpm: 80, hold: true as const },
  ]
  await render(<CountinGame {...given} config={{ kind: 'countin', levels }} />)
  await keepBeat([1, 2, 3])
  expect(env.onNo).toHaveBeenLastCalledWith("Daha erken. Tam bir'de başla.")
  await keepBeat([0, 1, 2, 3])
  expect(env.onOk).not.toHaveBeenCalled()
  await expect.element(status).toHaveTextContent('Güzel! Sıradaki tur için başla.')

  await keepBeat([0, 1, 2, 3, 4])
  expect(env.onNo).toHaveBeenLastCalledWith('Son notada dur. Sonra dokunma.')
  await keepBeat([0, 1, 2, 3])
  expect(env.onOk).toHaveBeenCalledOnce()
  await expect.element(status).toHaveTextContent("Bir'de başla. Uzun notada dokunma, bekle.")
})
