import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import type { GameConfig } from '../../kit'
import { makeTestEnv } from '../testEnv'
import { fingerOn } from '../testFinger'
import { TestRoom } from '../testRoom'
import { pass, press, runOnFastTime } from '../testTime'
import PaintGame from './PaintGame'

const finger = fingerOn('yol-paint-track')
const game = page.getByTestId('yol-paint')
const TRACK_MS = 8 * 350

/** Paints these squares of eight in one stroke. */
const paint = (from: number, to = from) =>
  finger.draw([(from + 0.5) / 8, 0.5], [(to + 0.5) / 8, 0.5])

async function open(rules: Omit<GameConfig<'paint'>, 'kind'>) {
  const test = makeTestEnv()
  await render(
    <TestRoom>
      <PaintGame {...test.given} config={{ kind: 'paint', ...rules }} />
    </TestRoom>,
  )
  return test
}

beforeAll(() => initI18n('tr'))
runOnFastTime()

test('what is painted sounds at once, may grow slowly, and wins when it has sounded', async () => {
  const { env, heard } = await open({ pattern: 'lss', startOnOne: true })
  await paint(0, 1)
  expect(heard[0]).toEqual([60, 60, 60])
  await pass(5000)
  await paint(2)
  await pass(3 * TRACK_MS - 200)
  expect(env.onNo).not.toHaveBeenCalled()
  await pass(400)
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith('Olmadı. Biraz daha ses boya.')
  await paint(5)
  await pass(1200)
  expect(game.element().getAttribute('data-sounds')).toBe('0:2,2:1,5:1')
  expect(env.onOk).not.toHaveBeenCalled()
  await pass(TRACK_MS)
  expect(env.onOk).toHaveBeenCalledOnce()
})

test.each<[string, Omit<GameConfig<'paint'>, 'kind'>, [number, number][], string]>([
  ['starts late', { startOnOne: true }, [[1, 1]], 'Olmadı. İlk kareden başla.'],
  [
    'has too many sounds',
    { count: 2 },
    [
      [0, 0],
      [2, 2],
      [4, 4],
    ],
    'Olmadı. Çok ses oldu, biraz azalt.',
  ],
  [
    'leaves no rest',
    { rest: true },
    [[0, 7]],
    'Olmadı. Bir yeri boş bırak: sus da müziğin parçası.',
  ],
  [
    'mixes long and short up',
    { pattern: 'ls' },
    [
      [0, 0],
      [2, 3],
    ],
    'Olmadı. Uzun ve kısa sesler örnektekiyle aynı sırada olsun.',
  ],
])('a track that %s is told so', async (_, rules, strokes, refusal) => {
  const { env } = await open(rules)
  for (const [from, to] of strokes) await paint(from, to)
  await pass(1200)
  expect(env.onNo.mock.calls).toEqual([[refusal]])
})

test('a touch that the system takes away paints nothing, and what waits is judged all the same', async () => {
  const { env } = await open({ count: 2 })
  await paint(0)
  await finger.down([0.6, 0.5])
  await finger.cancel([0.6, 0.5])
  expect(game.element().getAttribute('data-sounds')).toBe('0:1')
  await pass(3 * TRACK_MS + 200)
  expect(env.onNo).toHaveBeenCalledOnce()
  await press('yol-paint-clear')
  expect(game.element().getAttribute('data-sounds')).toBe('')
})
