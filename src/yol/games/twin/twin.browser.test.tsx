import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import TwinGame from './TwinGame'

const game = page.getByTestId('yol-twin')
const fact = (name: string) => game.element().getAttribute(`data-${name}`)?.split(',') ?? []

beforeAll(() => initI18n('tr'))
runOnFastTime()

test('twins are joined across the octave, then picked by ear', async () => {
  const { env, given, heard } = makeTestEnv()
  const levels = [
    { task: 'pair' as const },
    { task: 'which' as const, asks: [3], dir: 'down' as const },
  ]
  await render(<TwinGame {...given} config={{ kind: 'twin', levels }} />)
  const highOf = (degree: string) => `yol-twin-high-${fact('highs').indexOf(degree)}`
  await press('yol-twin-low-0')
  await press(highOf('5'))
  expect(heard).toEqual([[60], [79]])
  expect(env.onNo).toHaveBeenLastCalledWith('Bu ikiz değil. İkizler aynı gibi gelir.')
  for (const [index, degree] of ['1', '3', '5'].entries()) {
    await press(highOf(degree))
    await press(`yol-twin-low-${index}`)
  }
  await pass(1000)

  const answer = Number(fact('answer')[0])
  const other = (answer + 1) % 3
  await press(`yol-twin-pick-${answer}`)
  expect(env.onNo).toHaveBeenCalledOnce()
  await press('yol-twin-question')
  expect(heard[heard.length - 1]).toEqual([76])
  for (const option of [answer, other]) await press(`yol-twin-listen-${option}`)
  await press(`yol-twin-pick-${other}`)
  expect(env.onNo).toHaveBeenLastCalledWith('İkizler aynı ses gibi gelir. Bir daha dinle.')
  await press(`yol-twin-pick-${answer}`)
  await pass(1000)
  expect(env.onOk).toHaveBeenCalledOnce()
})
