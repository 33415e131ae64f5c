import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import EchoGame from './EchoGame'

const config = { kind: 'echo' as const, degrees: [1, 3, 5], rounds: 2, endOn: 1 }
const game = page.getByTestId('yol-echo')
const status = page.getByTestId('yol-echo-status')
const stones = () => game.element().getAttribute('data-seq')?.split(',') ?? []
const play = (stone: string) => press(`yol-pad-${stone}`)
/** A round is played to its end. */
const listen = () => pass(2500)

beforeAll(() => initI18n('tr'))
runOnFastTime()

test('a wrong stone lets the round be heard again, and every round won adds a stone', async () => {
  const { env, given, heard } = makeTestEnv()
  await render(<EchoGame {...given} config={config} />)
  await play('1')
  expect(env.onNo).not.toHaveBeenCalled()

  await press('yol-echo-replay')
  await listen()
  await expect.element(status).toHaveTextContent('Sıra sende!')
  await play('1') // every round begins away from home
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith('Olmadı. Bir daha dinle, sonra çal.')
  await pass(1400)
  expect(heard[1]).toEqual(heard[0])

  await listen()
  // The second half of a double tap is no answer of its own.
  for (const stone of stones()) {
    await play(stone)
    await play(stone)
  }
  await expect.element(status).toHaveTextContent('Güzel! Bir nota daha.')
  await pass(1000)
  await press('yol-echo-replay')
  await listen()
  expect(heard[2]).toHaveLength(3)
  expect(env.onOk).not.toHaveBeenCalled()
  for (const stone of stones()) await play(stone)
  expect(env.onOk).toHaveBeenCalledOnce()
})

/** Each touch with the time since the last one. */
test.each([
  [
    'once each, quickly',
    [
      [0, 5],
      [200, 5],
      [200, 1],
    ],
    true,
  ],
  [
    'once each, slowly',
    [
      [0, 5],
      [700, 5],
      [700, 1],
    ],
    true,
  ],
  [
    'twice each',
    [
      [0, 5],
      [150, 5],
      [600, 5],
      [150, 5],
      [600, 1],
    ],
    true,
  ],
  [
    'three times',
    [
      [0, 5],
      [700, 5],
      [700, 5],
    ],
    false,
  ],
  [
    'twice each, and once more',
    [
      [0, 5],
      [150, 5],
      [600, 5],
      [150, 5],
      [600, 5],
    ],
    false,
  ],
])('a stone that Zunu plays twice is touched %s', async (_, touches, isRight) => {
  const { env, given } = makeTestEnv()
  await render(<EchoGame {...given} config={{ ...config, degrees: [1, 5], start: 3 }} />)
  await press('yol-echo-replay')
  await listen()
  expect(stones()).toEqual(['5', '5', '1'])
  for (const [ms, stone] of touches) {
    await pass(ms)
    await play(`${stone}`)
  }
  expect(env.onNo).toHaveBeenCalledTimes(isRight ? 0 : 1)
  if (isRight) await expect.element(status).toHaveTextContent('Güzel! Bir nota daha.')
})

test('a child who hesitates hears the round again and sees its stones', async () => {
  const { env, given, heard } = makeTestEnv()
  const { rerender } = await render(<EchoGame {...given} config={config} />)
  await press('yol-echo-replay')
  await listen()
  await rerender(<EchoGame {...given} env={{ ...env, help: 1 }} config={config} />)
  await expect.element(page.getByTestId('yol-echo-replay')).toHaveClass('rv-yol-glow')
  await rerender(<EchoGame {...given} env={{ ...env, help: 3 }} config={config} />)
  expect(heard).toHaveLength(2)
  await listen()
  await expect.element(page.getByTestId('yol-echo-reveal')).toBeVisible()
  const first = stones()[0] ?? ''
  await expect.element(page.getByTestId(`yol-pad-${first}`)).toHaveClass('is-glow', 'is-strong')
})
