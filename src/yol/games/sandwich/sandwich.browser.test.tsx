import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import SandwichGame from './SandwichGame'

beforeAll(() => initI18n('tr'))
runOnFastTime()

const breads = [
  { id: 'b1', notes: [1, 2, 3] },
  { id: 'b2', notes: [3, 2, 1] },
]
const fillings = [
  { id: 'f1', notes: [1, 2, 3] },
  {
    id: 'f2',
    notes: [
      { d: 8, len: 2 },
      { d: 6, len: 2 },
      { d: 5, len: 2 },
    ],
  },
]

test('bread, a filling of another taste, and the same bread again', async () => {
  const { env, given, heard } = makeTestEnv('ravelo')
  await render(<SandwichGame {...given} config={{ kind: 'sandwich', breads, fillings }} />)
  const make = () => press('yol-sandwich-make')
  await make()
  expect(env.onNo).toHaveBeenLastCalledWith('Önce bir ekmek seç.')
  await press('yol-sandwich-bread-b1')
  await make()
  expect(env.onNo).toHaveBeenLastCalledWith('Önce ekmek ve iç seç.')
  await press('yol-sandwich-filling-f1')
  await make()
  expect(env.onNo).toHaveBeenLastCalledWith('İç ekmeğe çok benziyor. Daha yüksek sesler dene.')

  await press('yol-sandwich-filling-f2')
  await make()
  expect(heard.at(-1)).toEqual([60, 62, 64, 72, 69, 67, 60, 62, 64])
  await pass(2500)
  expect(env.onOk).not.toHaveBeenCalled()
  await pass(700)
  expect(env.onOk).toHaveBeenCalledOnce()
})

test('the child writes a filling stone by stone, short or long', async () => {
  const { env, given, heard } = makeTestEnv('ravelo')
  const config = { kind: 'sandwich' as const, breads, write: 3, degrees: [8, 1, 6], differ: 3 }
  await render(<SandwichGame {...given} config={config} />)
  await press('yol-sandwich-bread-b1')
  for (const degree of [8, 6]) await press(`yol-sandwich-stone-${degree}`)
  await press('yol-sandwich-make')
  expect(env.onNo).toHaveBeenLastCalledWith('Önce bütün notaları yaz.')
  await press('yol-sandwich-stone-6')
  await press('yol-sandwich-make')
  expect(env.onNo).toHaveBeenLastCalledWith('İç ekmeğe çok benziyor. Daha yavaş dene.')

  for (const slot of [0, 1, 2]) {
    await press(`yol-sandwich-slot-${slot}`)
    await press('yol-sandwich-length')
  }
  await press('yol-sandwich-make')
  expect(heard.at(-1)).toHaveLength(9)
  await pass(3500)
  expect(env.onOk).toHaveBeenCalledOnce()
  expect(page.getByTestId('yol-sandwich').element().getAttribute('data-filling')).toBe('written')
})
