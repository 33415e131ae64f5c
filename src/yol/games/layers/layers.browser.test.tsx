import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import LayersGame from './LayersGame'

const PASS_MS = 8 * 250
const config = { kind: 'layers' as const, bass: [1, 5], slots: 2, count: 2, startOn: 1 }

beforeAll(() => initI18n('tr'))
runOnFastTime()

test('each round tells what the bass lacks, and the right one wins with its tune', async () => {
  const { env, given } = makeTestEnv()
  await render(<LayersGame {...given} play={[1, 3, 5, 1]} config={config} />)
  const round = async (refusal: string) => {
    await pass(PASS_MS)
    expect(env.onNo).toHaveBeenLastCalledWith(refusal)
  }
  await press('yol-layers-slot-0')
  expect(env.audio.preview).toHaveBeenLastCalledWith(48, 'edo12', expect.anything())
  await press('yol-layers-slot-0')
  await press('yol-layers-play')
  await round('Alt şeride uzun bir bas taşı koy.')
  await press('yol-layers-brush-5')
  await press('yol-layers-slot-0')
  await round('Tam 2 bas taşı koy.')
  await press('yol-layers-slot-1')
  await round('İlk yuvaya 1 koy.')
  expect(env.audio.preview).toHaveBeenCalledOnce()

  await press('yol-layers-brush-1')
  await press('yol-layers-slot-0')
  await press('yol-layers-on-melody')
  await round('Ezgi ve bas açıkken bir tur dinle.')
  await press('yol-layers-on-melody')
  await pass(PASS_MS)
  expect(env.onOk).toHaveBeenCalledOnce()
  const game = page.getByTestId('yol-layers').element()
  expect(game.getAttribute('data-running')).toBe('false')
  expect(game.getAttribute('data-lane')).toBe('1,5')
})

test('a double tap switches a layer once', async () => {
  await render(<LayersGame {...makeTestEnv().given} play={[1, 3]} config={config} />)
  const melody = page.getByTestId('yol-layers-on-melody')
  await melody.dblClick()
  await expect.element(melody).toHaveAttribute('aria-pressed', 'false')
})
