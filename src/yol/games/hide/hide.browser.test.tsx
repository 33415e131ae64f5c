import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import HideGame from './HideGame'

const game = page.getByTestId('yol-hide')
const fact = (name: string) => game.element().getAttribute(`data-${name}`) ?? ''
const degrees = [1, 2, 3, 4, 5, 6, 7, 8]

beforeAll(() => initI18n('tr'))
runOnFastTime()

test('each task has its own sentence for a wrong answer, and plays the sounds again', async () => {
  const { env, given, heard } = makeTestEnv('ravelo')
  const levels = [
    { task: 'which' as const, degrees },
    { task: 'how-many' as const, degrees, voices: 3 as const, count: 2 },
    { task: 'low-high' as const, degrees, find: 'low' as const },
  ]
  await render(<HideGame {...given} config={{ kind: 'hide', levels }} />)
  const mix = fact('mix').split(',').map(Number)
  await press('yol-hide-mix')
  expect(heard[0]).toHaveLength(2)
  await pass(2000)

  // A card is heard before it is given as the answer.
  const cards = [0, 1, 2, 3].map((index) => `yol-hide-card-${index}`)
  for (const card of cards) {
    await press(card)
    await pass(900)
    const isInside = mix.includes(Number(fact('picked')))
    await press('yol-hide-confirm')
    if (isInside) break
    expect(env.onNo).toHaveBeenLastCalledWith('O ses içinde yok. Bir daha dinle.')
    const before = heard.length
    await pass(1400)
    expect(heard).toHaveLength(before + 1)
    await pass(2000)
  }
  expect(env.ctl.feedback).toHaveBeenCalledExactlyOnceWith('good')
  await pass(1500)

  expect(fact('level')).toBe('1')
  await press('yol-hide-count-3')
  expect(env.onNo).toHaveBeenLastCalledWith('Sayı tutmadı. Bir daha dinle.')
  const before = heard.length
  await press('yol-hide-count-2')
  await pass(1350)
  expect(heard).toHaveLength(before)

  await pass(200)
  expect(fact('task')).toBe('low-high')
  await press('yol-hide-rung-7')
  await pass(900)
  await press('yol-hide-confirm')
  expect(env.onNo).toHaveBeenLastCalledWith('Biraz daha alçakta ara.')
  await pass(3500)
  await press(`yol-hide-rung-${Number(fact('answer')) - 1}`)
  await press('yol-hide-confirm')
  expect(env.onOk).toHaveBeenCalledOnce()
})
