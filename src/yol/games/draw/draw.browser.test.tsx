import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { fingerOn } from '../testFinger'
import { TestRoom } from '../testRoom'
import { pass, press, runOnFastTime } from '../testTime'
import DrawGame from './DrawGame'

const game = page.getByTestId('yol-draw')

const finger = fingerOn('yol-draw-canvas', '.band-field')

beforeAll(() => initI18n('tr'))
runOnFastTime()

test('every drawing is heard, and the right one wins when it has sounded', async () => {
  const { env, given, heard } = makeTestEnv()
  const config = { kind: 'draw' as const, contour: 'up' as const, degrees: [1, 3, 5] }
  await render(
    <TestRoom>
      <DrawGame {...given} config={config} />
    </TestRoom>,
  )
  await finger.draw([0.1, 0.9], [0.15, 0.1])
  expect(env.onNo).toHaveBeenLastCalledWith('Çizgin kısa kaldı. Soldan sağa, daha uzun çiz.')
  expect(heard).toHaveLength(0)

  await finger.draw([0.05, 0.1], [0.95, 0.9])
  expect(env.onNo).toHaveBeenLastCalledWith('Olmadı. Çizgi yalnız yukarı çıksın.')
  expect(heard[0]).toEqual([67, 67, 67, 64, 64, 60, 60, 60])
  await pass(4100)
  await press('yol-draw-again')
  expect(game.element().getAttribute('data-notes')).toBe('')

  await finger.draw([0.05, 0.9], [0.95, 0.1])
  expect(env.onOk).not.toHaveBeenCalled()
  await pass(4100)
  expect(env.onOk).toHaveBeenCalledOnce()
})
