import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import TowerGame from './TowerGame'

beforeAll(() => initI18n('tr'))
runOnFastTime()

const pick = (degree: number) => press(`yol-tower-stone-${degree}`)
const picked = () => page.getByTestId('yol-tower').element().getAttribute('data-picked')

test("Zunu's tower is found by ear, whatever order its stones come in", async () => {
  const { env, given, heard } = makeTestEnv()
  const config = { kind: 'tower' as const, task: 'find' as const, degrees: [1, 3, 5] }
  await render(<TowerGame {...given} config={{ ...config, target: [1, 5] }} />)
  await press('yol-tower-target')
  expect(heard).toEqual([[60, 67]])
  await pass(1900)

  await pick(5)
  await pick(3)
  expect(env.onNo).not.toHaveBeenCalled()
  await pass(1900)
  expect(env.onNo).toHaveBeenLastCalledWith("Bu başka bir kule. Zunu'nun kulesini bir daha dinle.")
  // A full tower takes no further stone, but is heard and judged again.
  await pick(1)
  expect(picked()).toBe('3,5')
  await pass(1900)
  expect(env.onNo).toHaveBeenCalledTimes(2)

  await pick(3)
  await pick(1)
  await pass(1900)
  expect(env.onOk).toHaveBeenCalledOnce()
})

test.each([
  [
    { task: 'calm' as const, allow: [2, 3, 4] },
    'Birbirine çok yakın taşlar huzursuz duyulur. Birini uzağa taşı.',
  ],
  [{ task: 'home' as const }, 'Kulede 1 olmalı.'],
])('%j says why not', async (rules, text) => {
  const { env, given } = makeTestEnv('ravelo')
  await render(<TowerGame {...given} config={{ kind: 'tower', degrees: [1, 2, 3, 5], ...rules }} />)
  await pick(2)
  await pick(3)
  await pass(300)
  await press('yol-tower-play')
  await pass(1900)
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith(text)
  await pick(2)
  await pick(1)
  await pass(1900)
  expect(env.onOk).toHaveBeenCalledOnce()
})
