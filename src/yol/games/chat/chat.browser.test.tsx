import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import ChatGame from './ChatGame'

beforeAll(() => initI18n('tr'))
runOnFastTime()

const fill = () => page.getByTestId('yol-chat').element().getAttribute('data-fill')

async function put(card: number, bubble: number) {
  await press(`yol-chat-card-${card}`)
  await press(`yol-chat-bubble-${bubble}`)
}

test('wrong cards go back to the tray, and a right talk is sung to its end', async () => {
  const { env, given, heard } = makeTestEnv()
  const cards = [
    [1, 3, 5],
    [1, 3, 1],
    [5, 4, 1],
  ]
  await render(<ChatGame {...given} config={{ kind: 'chat', cards, echoStart: true }} />)
  await put(1, 0)
  expect(env.onNo).not.toHaveBeenCalled()
  await put(0, 1)
  expect(env.onNo).toHaveBeenLastCalledWith('Soru açık kalmalı. Başka bir ezgi dene.')
  await pass(950)
  expect(fill()).toBe('_,_')

  await put(0, 0)
  await put(2, 1)
  expect(env.onNo).toHaveBeenLastCalledWith('Cevap, sorunun başıyla başlasın.')
  // A card that the child has taken out meanwhile stays where it is now.
  await press('yol-chat-bubble-1')
  await put(1, 1)
  await pass(950)
  expect(fill()).toBe('0,1')
  expect(heard.at(-1)).toEqual([60, 64, 67, 60, 64, 60])
  expect(env.onOk).not.toHaveBeenCalled()
  await pass(3000)
  expect(env.onOk).toHaveBeenCalledOnce()
})

test("only the card of an answer that doesn't come home goes back", async () => {
  const { env, given } = makeTestEnv()
  const cards = [
    [1, 3, 5],
    [3, 5, 3],
    [5, 3, 1],
  ]
  await render(<ChatGame {...given} config={{ kind: 'chat', cards, blind: true }} />)
  await put(0, 0)
  await put(1, 1)
  expect(env.onNo).toHaveBeenLastCalledWith('Cevap eve varmalı. Başka bir ezgi dene.')
  await pass(950)
  expect(fill()).toBe('0,_')
})
