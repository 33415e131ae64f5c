import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import SpotGame from './SpotGame'

const stone = (name: string) => page.getByTestId(`yol-spot-${name}`)
const isLocked = () => stone('b-3').element().getAttribute('aria-disabled') === 'true'

beforeAll(() => initI18n('tr'))
runOnFastTime()

test('the changed stone is found by ear: first both tunes, then one stone of the second', async () => {
  const { env, given, heard } = makeTestEnv()
  const config = { kind: 'spot', change: { index: 3, degree: 5 } } as const
  await render(<SpotGame {...given} play={[1, 3, 5, 1]} config={config} />)
  expect(isLocked()).toBe(true)
  await press('yol-spot-play')
  expect(heard).toEqual([[60, 64, 67, 60, 60, 64, 67, 67]])

  await pass(5000)
  expect(isLocked()).toBe(false)
  expect(stone('a-3').element().tagName).toBe('SPAN')
  await press('yol-spot-b-1')
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith('Olmadı. Bir daha dinle.')
  expect(isLocked()).toBe(true)
  await pass(1400)
  expect(heard).toHaveLength(2)

  await pass(5000)
  await press('yol-spot-b-3')
  expect(env.onOk).toHaveBeenCalledOnce()
  await expect.element(stone('b-3')).toHaveAttribute('data-state', 'ok')
})

test('tunes that Zunu reads over must be heard again', async () => {
  const { env, given } = makeTestEnv()
  const config = { kind: 'spot', change: { index: 3, degree: 5 } } as const
  await render(<SpotGame {...given} play={[1, 3, 5, 1]} config={config} />)
  env.audio.play.mockImplementationOnce((_sounds, _system, { onEnd } = {}) => onEnd?.(false))
  await press('yol-spot-play')
  expect(isLocked()).toBe(true)
  await press('yol-spot-play')
  await pass(5000)
  expect(isLocked()).toBe(false)
})
