import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import TraceGame from './TraceGame'

beforeAll(() => initI18n('tr'))
runOnFastTime()

const row = () => page.getByTestId('yol-trace').element().getAttribute('data-row')
const pick = (degree: number) => press(`yol-trace-pick-${degree}`)
const config = { kind: 'trace' as const, tune: [1, 3, 5], noteMs: 1000 }

test('colours are written as they sound, a little late too', async () => {
  const { env, given } = makeTestEnv()
  await render(<TraceGame {...given} config={config} />)
  await press('yol-trace-start')
  await pass(500)
  await pick(1)
  expect(row()).toBe('_,_,_')
  await pass(1400)
  await pick(1)
  expect(row()).toBe('1,_,_')
  await pick(3)
  expect(row()).toBe('1,3,_')
  await pass(1200)
  await pick(5)
  expect(env.onOk).not.toHaveBeenCalled()
  await pass(1300)
  expect(env.onOk).toHaveBeenCalledOnce()
  expect(env.onNo).not.toHaveBeenCalled()
})

test('what is missing or wrong is mended by hand', async () => {
  const { env, given } = makeTestEnv()
  await render(<TraceGame {...given} config={config} />)
  await press('yol-trace-start')
  await pass(1000)
  await pick(1)
  await pass(3000)
  expect(env.onNo).toHaveBeenLastCalledWith('Boş taşlar var. Taşa dokun, rengi seç.')

  await press('yol-trace-stone-1')
  await pick(5)
  await pick(5)
  expect(row()).toBe('1,5,5')
  expect(env.onNo).toHaveBeenLastCalledWith('Bazı renkler uymadı. Tekrar dinle.')
  await pass(950)
  expect(row()).toBe('1,_,5')
  await press('yol-trace-stone-1')
  await pick(3)
  await pass(550)
  expect(env.onOk).toHaveBeenCalledOnce()
})
