import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import type { GameConfig } from '../../kit'
import { makeTestEnv } from '../testEnv'
import { fingerOn } from '../testFinger'
import { TestRoom } from '../testRoom'
import { pass, press, runOnFastTime } from '../testTime'
import SwellGame from './SwellGame'

const finger = fingerOn('yol-swell-canvas', '.band-field')
const game = page.getByTestId('yol-swell')
const PASS_MS = 3 * 450

async function open(config: Omit<GameConfig<'swell'>, 'kind' | 'degrees'>) {
  const test = makeTestEnv()
  await render(
    <TestRoom>
      <SwellGame {...test.given} config={{ kind: 'swell', degrees: [1, 3, 5], ...config }} />
    </TestRoom>,
  )
  return test
}

beforeAll(() => initI18n('tr'))
runOnFastTime()

test('the tune goes round while the finger draws, and sounds as loud as it was drawn', async () => {
  const { env } = await open({ shape: 'grow' })
  await finger.down([0.05, 0.95])
  expect(env.audio.loop).toHaveBeenCalledOnce()
  await finger.move([0.5, 0.5])
  await finger.up([0.95, 0.05])
  const [sounds] = env.audio.play.mock.calls[0]
  expect(sounds.map(({ vel }) => vel)).toEqual([36, 76, 116, 36, 76, 116])
  expect(env.ctl.playing).toHaveBeenLastCalledWith(true)
  await pass(PASS_MS)
  expect(env.onOk).not.toHaveBeenCalled()
  await pass(PASS_MS)
  expect(env.onOk).toHaveBeenCalledOnce()
})

test.each<[GameConfig<'swell'>['shape'], [number, number][], string]>([
  [
    'grow',
    [
      [0.1, 0.9],
      [0.3, 0.5],
    ],
    'Çizgin kısa kaldı. Soldan sağa, sonuna kadar çiz.',
  ],
  [
    'grow',
    [
      [0.1, 0.5],
      [0.9, 0.5],
    ],
    'Olmadı. Çizgin düzdü: yükseklik değişsin.',
  ],
  [
    'grow',
    [
      [0.1, 0.1],
      [0.9, 0.9],
    ],
    'Olmadı. Çizgi düzgünce yukarı çıksın, geri düşmesin.',
  ],
  [
    'fade',
    [
      [0.1, 0.9],
      [0.9, 0.1],
    ],
    'Olmadı. Çizgi düzgünce aşağı insin.',
  ],
  [
    'hill',
    [
      [0.1, 0.9],
      [0.9, 0.1],
    ],
    'Olmadı. Ortada en yükseğe çık, iki ucu alçak olsun.',
  ],
  [
    'echo',
    [
      [0.1, 0.1],
      [0.9, 0.9],
    ],
    'Olmadı. İlk yarı yüksek, ikinci yarı bir anda alçak olsun.',
  ],
])('%s refuses %j', async (shape, line, refusal) => {
  const { env } = await open({ shape })
  await finger.draw(...line)
  expect(env.onNo.mock.calls).toEqual([[refusal]])
})

test('the child writes a tune first', async () => {
  const { env } = await open({ shape: 'grow', own: true, len: 3 })
  await finger.draw([0.1, 0.9], [0.9, 0.1])
  for (const degree of [5, 3, 1, 1]) {
    const pad = page.getByTestId(`yol-swell-pick-${degree}`)
    if (pad.elements().length > 0) await press(`yol-swell-pick-${degree}`)
  }
  expect(env.onNo).not.toHaveBeenCalled()
  expect(page.getByTestId('yol-swell-own').element().getAttribute('data-tune')).toBe('5,3,1')
  await finger.draw([0.1, 0.9], [0.9, 0.1])
  expect(game.element().getAttribute('data-phase')).toBe('play')
})
