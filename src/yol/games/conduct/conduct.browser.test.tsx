import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import type { GameConfig } from '../../kit'
import { makeTestEnv } from '../testEnv'
import { fingerOn } from '../testFinger'
import { TestRoom } from '../testRoom'
import { pass, runOnFastTime } from '../testTime'
import ConductGame from './ConductGame'

const finger = fingerOn('yol-conduct-area')
const game = page.getByTestId('yol-conduct')
const degrees = [1, 2, 3, 2, 1]

async function open(config: Omit<GameConfig<'conduct'>, 'kind' | 'degrees'>) {
  const test = makeTestEnv('ravelo')
  await render(
    <TestRoom>
      <ConductGame {...test.given} config={{ kind: 'conduct', degrees, ...config }} />
    </TestRoom>,
  )
  return test
}

/** Meets the dots of the tune, each so long after the one before, swinging up in between. */
async function conduct(gaps: number[], swings: number[] = []) {
  const placeOf = (beat: number) => (beat + 0.3) / degrees.length
  await finger.down([placeOf(0), 0.5])
  for (const [index, gap] of gaps.entries()) {
    await finger.move([placeOf(index + 0.5), 0.5 - (swings[index] ?? 0)])
    await pass(gap - 2)
    await finger.move([placeOf(index + 1), 0.5])
  }
  await finger.up([0.99, 0.5])
}

beforeAll(() => initI18n('tr'))
runOnFastTime()

test.each<[GameConfig<'conduct'>['task'], number[], number[], string | undefined]>([
  ['steady', [400, 400, 400, 400], [], undefined],
  ['steady', [200, 900, 200, 500], [], 'Olmadı. Her noktaya aynı hızla ulaş.'],
  ['steady', [50, 50, 50, 50], [], 'Olmadı. Çok hızlı geçti: her noktada biraz bekle.'],
  ['steady', [400, 400], [], 'Olmadı. Parmağını son noktaya kadar götür.'],
  ['accel', [600, 600, 300, 300], [], undefined],
  ['accel', [300, 300, 300, 300], [], 'Olmadı. Başta yavaş, sonda belirgin biçimde hızlı ol.'],
  ['quiet', [300, 300, 300, 300], [0.4, 0.4, 0.1, 0.1], undefined],
  ['quiet', [300, 300, 300, 300], [], 'Olmadı. Hareketini yukarı aşağı büyüt, sonra küçült.'],
  [
    'quiet',
    [300, 300, 300, 300],
    [0.1, 0.1, 0.4, 0.4],
    'Olmadı. Başta büyük, sonda küçük hareket yap.',
  ],
])('%s with gaps %j and swings %j', async (task, gaps, swings, refusal) => {
  const { env } = await open({ task })
  await conduct(gaps, swings)
  expect(env.onNo.mock.calls).toEqual(refusal ? [[refusal]] : [])
  expect(env.onOk).toHaveBeenCalledTimes(refusal ? 0 : 1)
  expect(env.audio.preview).toHaveBeenCalledTimes(gaps.length + 1)
})

test('one begins at the first dot, and a slip of the finger is no attempt', async () => {
  const { env } = await open({ task: 'steady' })
  await finger.draw([0.1, 0.5], [0.12, 0.5])
  expect(env.onNo).not.toHaveBeenCalled()
  await finger.draw([0.5, 0.5])
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith('Soldaki ilk noktadan başla.')
})

test('without tunes of their own children choose among the ready ones', async () => {
  await open({ task: 'steady', own: true })
  await expect.element(game).toHaveAttribute('data-tune', '1,2,3,2,1,2,3,5')
  await page.getByTestId('yol-conduct-tune-2').click()
  await expect.element(game).toHaveAttribute('data-tune', '3,2,1,2,3,3,3,3')
})
