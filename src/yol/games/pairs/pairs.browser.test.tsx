import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import PairsGame from './PairsGame'

const game = page.getByTestId('yol-pairs')
const fact = (name: string) => game.element().getAttribute(`data-${name}`)
const placeOf = (card: number) => fact('deal')?.split(',').indexOf(String(card))
const turn = (card: number) => press(`yol-pairs-card-${placeOf(card)}`)
const lookOf = (card: number) =>
  page
    .getByTestId(`yol-pairs-card-${placeOf(card)}`)
    .element()
    .getAttribute('data-state')

beforeAll(() => initI18n('tr'))
runOnFastTime()

test('cards that differ turn back, and the last pair wins', async () => {
  const { env, given, heard } = makeTestEnv()
  await render(
    <PairsGame
      {...given}
      config={{
        kind: 'pairs',
        forms: ['sound', 'stones'],
        ideas: [
          [1, 3],
          [3, 1],
          [5, 1],
        ],
      }}
    />,
  )
  await turn(1)
  await turn(2)
  // A sound card is judged when it has been heard.
  expect(env.onNo).not.toHaveBeenCalled()
  await pass(900)
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith('Olmadı. Eş değiller, bir daha bak.')
  await turn(3)
  expect([lookOf(1), lookOf(2), lookOf(3)]).toEqual(['retry', 'retry', 'back'])
  await pass(1100)
  expect([lookOf(1), lookOf(2)]).toEqual(['back', 'back'])

  for (const idea of [0, 1, 2]) {
    await turn(2 * idea)
    await pass(900)
    await turn(2 * idea + 1)
  }
  expect(heard).toEqual([
    [64, 60],
    [60, 64],
    [64, 60],
    [67, 60],
  ])
  expect(env.ctl.feedback.mock.calls).toEqual([['good'], ['good']])
  expect(env.onOk).toHaveBeenCalledOnce()
})

test('every form tells its idea in its own way', async () => {
  const { given } = makeTestEnv()
  const ideas = [[{ d: 8, len: 2 }, 5], [1], [3]]
  await render(
    <PairsGame {...given} config={{ kind: 'pairs', forms: ['numbers', 'staff'], ideas }} />,
  )
  await turn(0)
  await turn(1)
  expect(page.getByTestId(`yol-pairs-card-${placeOf(0)}`).element().textContent).toBe('1 5')
  const staff = page.getByTestId(`yol-pairs-card-${placeOf(1)}`).element()
  expect(staff.querySelectorAll('.open')).toHaveLength(1)
})
