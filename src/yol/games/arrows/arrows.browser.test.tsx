import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import ArrowsGame from './ArrowsGame'

const TUNE_MS = 3500
const game = page.getByTestId('yol-arrows')
const fact = (name: string) => game.element().getAttribute(`data-${name}`)

beforeAll(() => initI18n('tr'))
runOnFastTime()

test('arrows are laid in order, and a wrong row goes back by itself', async () => {
  const { env, given, heard } = makeTestEnv()
  const level = { mode: 'build' as const, degrees: [1, 3, 5], tune: [1, 3, 3, 1] }
  await render(<ArrowsGame {...given} config={{ kind: 'arrows', levels: [level] }} />)
  const deck = [0, 1, 2].map((card) => page.getByTestId(`yol-arrows-card-${card}`).element())
  const cardOf = (name: string) =>
    deck.findIndex((card) => card.getAttribute('aria-label') === `Ok kartı: ${name}`)
  const lay = async (names: string[]) => {
    for (const name of names) await press(`yol-arrows-card-${cardOf(name)}`)
  }
  await lay(['aynı'])
  expect(fact('placed')).toBe('_,_,_')
  await press('yol-arrows-hear')
  await pass(TUNE_MS)

  await lay(['yukarı', 'aşağı', 'aynı'])
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith("2. ok farklı. Zunu'yu bir daha dinle.")
  // What the child has moved since then stays.
  await press('yol-arrows-slot-1')
  await press('yol-arrows-slot-2')
  await lay(['aynı'])
  await pass(1700)
  expect(fact('placed')).toBe('_,same,_')

  await lay(['yukarı', 'aşağı'])
  await pass(TUNE_MS)
  expect(heard).toEqual([
    [60, 64, 64, 60],
    [60, 64, 64, 60],
  ])
  expect(env.onOk).toHaveBeenCalledOnce()
})

test('pads follow the arrows, then the arrows of a tune are found', async () => {
  const { env, given, heard } = makeTestEnv()
  const levels = [
    {
      mode: 'read' as const,
      degrees: [1, 3, 5],
      start: 1,
      arrows: ['bigUp' as const, 'same' as const, 'down' as const],
    },
    {
      mode: 'pick' as const,
      degrees: [1, 3, 5],
      tune: [1, 3, 5],
      wrong: [
        ['up' as const, 'down' as const],
        ['down' as const, 'up' as const],
      ],
    },
  ]
  await render(<ArrowsGame {...given} config={{ kind: 'arrows', levels }} />)
  await press('yol-pad-3')
  expect(env.onNo).toHaveBeenLastCalledWith('Daha büyük bir sıçrama yap.')
  for (const pad of [5, 5, 3]) await press(`yol-pad-${pad}`)
  expect(heard).toEqual([[60, 67, 67, 64]])
  await pass(TUNE_MS + 1600)

  const rowOf = (arrows: string) =>
    [0, 1, 2].findIndex((row) =>
      page
        .getByTestId(`yol-arrows-row-${row}`)
        .element()
        .getAttribute('aria-label')
        ?.endsWith(arrows),
    )
  await press('yol-arrows-hear')
  await pass(TUNE_MS)
  await press(`yol-arrows-row-${rowOf('yukarı, aşağı')}`)
  expect(env.onNo).toHaveBeenLastCalledWith('Bu değil. 2. oka bak.')
  await press(`yol-arrows-row-${rowOf('yukarı, yukarı')}`)
  await pass(TUNE_MS)
  expect(env.onOk).toHaveBeenCalledOnce()
})
