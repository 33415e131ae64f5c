import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import ModeGame from './ModeGame'

beforeAll(() => initI18n('tr'))
runOnFastTime()

test('the sad one of two versions is told by ear, once both were heard', async () => {
  const { env, given, heard } = makeTestEnv('ravelo')
  const levels = [{ tune: [1, 3, 5] }]
  await render(<ModeGame {...given} config={{ kind: 'mode', task: 'ear', levels }} />)
  const sad = Number(page.getByTestId('yol-mode').element().getAttribute('data-minor-side'))
  await press('yol-mode-play-0')
  await pass(4000)
  await press(`yol-mode-pick-${sad}`)
  expect(env.onOk).not.toHaveBeenCalled()
  await press('yol-mode-play-1')
  await pass(4000)
  expect(heard[sad]).toEqual([60, 63, 67])
  expect(heard[1 - sad]).toEqual([60, 64, 67])

  await press(`yol-mode-pick-${1 - sad}`)
  expect(env.onNo.mock.calls).toEqual([['Bir daha dinle ve karşılaştır.']])
  await pass(2000)
  await press(`yol-mode-pick-${sad}`)
  expect(env.onOk).toHaveBeenCalledTimes(1)
})

test("the child's own tune must hold a stone that can turn sad", async () => {
  const { env, given, heard } = makeTestEnv('ravelo')
  await render(<ModeGame {...given} config={{ kind: 'mode', task: 'turn', write: 2 }} />)
  const write = async (...degrees: number[]) => {
    for (const degree of degrees) await press(`yol-pad-${degree}`)
  }
  await write(1, 5)
  await press('yol-mode-play')
  expect(env.onNo).toHaveBeenCalledTimes(1)
  await press('yol-mode-clear')
  await write(1, 3)
  await press('yol-mode-play')
  await pass(2000)
  expect(env.onOk).not.toHaveBeenCalled()
  await press('yol-mode-sad')
  await press('yol-mode-play')
  await pass(2000)
  expect(heard[heard.length - 1]).toEqual([60, 63])
  expect(env.onOk).toHaveBeenCalledTimes(1)
})

test('a sad tune that Zunu reads over is still to be heard to its end', async () => {
  const { env, given } = makeTestEnv('ravelo')
  await render(<ModeGame {...given} play={[1, 3, 5]} config={{ kind: 'mode', task: 'turn' }} />)
  await press('yol-mode-sad')
  await press('yol-mode-play')
  env.audio.play.mock.lastCall?.[2]?.onEnd?.(false)
  expect(env.onOk).not.toHaveBeenCalled()
  await pass(100)
  await press('yol-mode-play')
  await pass(3000)
  expect(env.onOk).toHaveBeenCalledOnce()
})
