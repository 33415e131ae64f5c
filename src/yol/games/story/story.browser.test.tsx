import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import type { GameConfig } from '../../kit'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import StoryGame from './StoryGame'

beforeAll(() => initI18n('tr'))
runOnFastTime()

const config: GameConfig<'story'> = {
  kind: 'story',
  degrees: [1, 2, 3, 4],
  dials: ['speed', 'loud'],
  scenes: [
    { id: 'running', accept: { speed: ['fast'] } },
    { id: 'tiptoe', accept: { loud: ['soft'] } },
  ],
}
const fact = (name: string) => page.getByTestId('yol-story').element().getAttribute(`data-${name}`)

async function hear(speed: string, loud: string) {
  await press(`yol-story-speed-${speed}`)
  await press(`yol-story-loud-${loud}`)
  await press('yol-story-play')
}

test('music that fits leads to the next scene, and the last one to the whole film', async () => {
  const { env, given, heard } = makeTestEnv()
  await render(<StoryGame {...given} config={config} />)
  await hear('fast', 'loud')
  await pass(2000)
  expect(fact('fitted')).toBe('10')
  await pass(900)
  expect(fact('scene')).toBe('1')

  await hear('fast', 'soft')
  await pass(2000)
  expect(fact('phase')).toBe('soundtrack')
  await pass(1000)
  expect(heard[2]).toEqual([...heard[0], ...heard[1]])
  expect(env.onOk).not.toHaveBeenCalled()
  await pass(4000)
  expect(env.onOk).toHaveBeenCalledOnce()
})

test('music that does not fit is heard once more by itself, unless a dial is turned', async () => {
  const { env, given, heard } = makeTestEnv()
  await render(<StoryGame {...given} config={config} />)
  await hear('slow', 'soft')
  await pass(4500)
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith('Bu koşan çocuk gibi mi?')
  await pass(1400)
  expect(heard).toHaveLength(2)
  await pass(8000)
  expect(heard).toHaveLength(2)

  await press('yol-story-play')
  await pass(4500)
  await press('yol-story-speed-slow')
  await pass(4000)
  expect(heard).toHaveLength(3)
  expect(env.onNo).toHaveBeenCalledTimes(3)
})
