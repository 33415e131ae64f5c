import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import EndingGame from './EndingGame'

const TUNE_MS = 2500
const game = page.getByTestId('yol-ending')

async function end(tune: number, degree: number) {
  await press(`yol-ending-stone-${degree}`)
  await press(`yol-ending-slot-${tune}`)
  await pass(TUNE_MS)
}

beforeAll(() => initI18n('tr'))
runOnFastTime()

test('as many tunes come home as the card asks for', async () => {
  const { env, given, heard } = makeTestEnv()
  const tunes = [
    [1, 3, 5],
    [5, 3, 5],
  ]
  const level = { tunes, endings: [1, 3, 5], home: 1 }
  await render(<EndingGame {...given} config={{ kind: 'ending', levels: [level, level] }} />)
  await end(0, 1)
  expect(heard).toEqual([[60, 64, 67, 60]])
  await end(1, 1)
  expect(env.onNo).toHaveBeenLastCalledWith('Çok ezgi eve dönüyor. Bir sonu değiştir.')
  await end(1, 3)
  await pass(2000)

  expect(game.element().getAttribute('data-level')).toBe('2')
  await end(0, 3)
  await end(1, 5)
  expect(env.onNo).toHaveBeenLastCalledWith('Bir ezgi daha eve dönmeli. Bir sonu değiştir.')
  expect(env.onNo).toHaveBeenCalledTimes(2)
  // Without a stone in the hand a filled place only sounds.
  await press('yol-ending-slot-1')
  expect(heard[heard.length - 1]).toEqual([67, 64, 67, 67])
  await pass(TUNE_MS)
  expect(env.onNo).toHaveBeenCalledTimes(2)
  await end(1, 1)
  await pass(400)
  expect(env.onOk).toHaveBeenCalledOnce()
})
