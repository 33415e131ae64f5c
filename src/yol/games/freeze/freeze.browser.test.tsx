import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import FreezeGame from './FreezeGame'

const BEAT_MS = 750
const config = { kind: 'freeze' as const, pattern: [1, 1, 0, 1, 0, 1] as (0 | 1)[] }

beforeAll(() => initI18n('tr'))
runOnFastTime()

test.each([
  ['beats tapped and rests kept', [0, 1, 3, 5], undefined],
  ['every cell tapped', [0, 1, 2, 3, 4, 5], 'Müzik susunca dokunma. Bir daha dene.'],
  ['nothing tapped', [], 'Müzik çalarken vuruşlara dokun. Bir daha dene.'],
])('%s', async (_, taps, refusal) => {
  const { env, given } = makeTestEnv()
  await render(<FreezeGame {...given} config={config} />)
  await press('yol-freeze-start')
  await pass(4 * BEAT_MS)
  for (const cell of config.pattern.keys()) {
    if (taps.includes(cell)) await press('yol-freeze-pad')
    if (cell === 2 && taps.includes(2))
      await expect
        .element(page.getByTestId('yol-freeze-status'))
        .toHaveTextContent('Ups, susmalıydı!')
    await pass(BEAT_MS)
  }
  await pass(1000)
  expect(env.onNo.mock.calls).toEqual(refusal ? [[refusal]] : [])
  expect(env.onOk).toHaveBeenCalledTimes(refusal ? 0 : 1)
})
