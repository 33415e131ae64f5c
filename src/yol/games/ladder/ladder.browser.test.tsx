import { beforeAll, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import LadderGame from './LadderGame'

const game = page.getByTestId('yol-ladder')
const fact = (name: string) => game.element().getAttribute(`data-${name}`)

async function lay(stone: number, place: number) {
  await press(`yol-ladder-stone-${stone}`)
  await press(`yol-ladder-slotbtn-${place}`)
}

beforeAll(() => initI18n('tr'))
runOnFastTime()

test('stones are swapped until they go from high to low, and then sound from left to right', async () => {
  const { env, given, heard } = makeTestEnv()
  await render(
    <LadderGame {...given} config={{ kind: 'ladder', degrees: [5, 1, 3], order: 'down' }} />,
  )
  for (const stone of [0, 1, 2]) await lay(stone, stone)
  expect(env.audio.preview.mock.calls.map(([pitch]) => pitch)).toEqual([60, 64, 67])
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith('Olmadı. Soldan sağa, yüksekten alçağa diz.')
  expect(fact('slots')).toBe('0,1,2')

  await press('yol-ladder-placed-0')
  await press('yol-ladder-placed-2')
  expect(fact('phase')).toBe('reveal')
  expect(heard).toEqual([[67, 64, 60]])
  await pass(1600)
  expect(env.onOk).toHaveBeenCalledOnce()
})

test('an order to copy is played first, and hides what it plays', async () => {
  const { env, given, heard } = makeTestEnv()
  await render(
    <LadderGame {...given} config={{ kind: 'ladder', degrees: [1, 3, 5], order: 'heard' }} />,
  )
  await press('yol-ladder-hear')
  expect(game.element().querySelector('[data-state=lit]')).toBeNull()
  await pass(1600)
  expect(fact('phase')).toBe('compose')

  const order = (fact('target') ?? '').split(',').map((degree) => [1, 3, 5].indexOf(Number(degree)))
  for (const [place, stone] of [...order].reverse().entries()) await lay(stone, place)
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith(
    "Olmadı. Zunu'nun çaldığı sırayı bir daha dinle.",
  )
  await press('yol-ladder-placed-0')
  await press('yol-ladder-placed-2')
  expect(heard[1]).toEqual(heard[0])
  await pass(1600)
  expect(env.onOk).toHaveBeenCalledOnce()
})

test('a stone can be carried to its step and back', async () => {
  const { given } = makeTestEnv()
  await render(<LadderGame {...given} config={{ kind: 'ladder', degrees: [1, 3, 5] }} />)
  await userEvent.dragAndDrop(
    page.getByTestId('yol-ladder-stone-1'),
    page.getByTestId('yol-ladder-slot-2'),
  )
  await expect.poll(() => fact('slots')).toBe('_,_,1')
  await userEvent.dragAndDrop(
    page.getByTestId('yol-ladder-placed-2'),
    page.getByTestId('yol-ladder-tray'),
  )
  await expect.poll(() => fact('slots')).toBe('_,_,_')
})
