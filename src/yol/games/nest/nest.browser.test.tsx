import '@tuvo/ui/styles.css'
import type { NestLevel } from '@tuvo/lessons'
import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { setWorldPref } from '../../../store/worldMode'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import NestGame from './NestGame'

const game = page.getByTestId('yol-nest')
const path = () => game.element().getAttribute('data-path')

/** A triangle 0 1 2 with a way on to 3. */
const map = {
  stones: [1, 3, 5, 8],
  edges: [
    [0, 1],
    [1, 2],
    [2, 0],
    [2, 3],
  ] as [number, number][],
  start: 0,
}

async function play(level: NestLevel, isWorld = false) {
  setWorldPref(isWorld)
  const { env, given, heard } = makeTestEnv('ravelo')
  await render(
    <div style={{ display: 'flex', width: 900, height: 700 }}>
      <NestGame {...given} config={{ kind: 'nest', levels: [level] }} />
    </div>,
  )
  const walk = async (...stones: number[]) => {
    for (const stone of stones) await press(`yol-nest-stone-${stone}`)
  }
  return { env, heard, walk }
}

beforeAll(() => initI18n('tr'))
runOnFastTime()

test.each([
  ['as a world', true],
  ['flat', false],
])('exactly so many hops lead home: %s', async (_, isWorld) => {
  const { env, heard, walk } = await play({ ...map, goal: 'steps', n: 2 }, isWorld)
  expect(document.querySelectorAll('[data-world]')).toHaveLength(Number(isWorld))
  await walk(3, 1, 2)
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith('Henüz ev değil. Zunu baştan başlıyor.')
  await walk(0)
  expect(path()).toBe('0,1,2')
  await pass(1450)
  expect(path()).toBe('0')
  await walk(2, 3)
  expect(heard).toEqual([[60, 67, 72]])
  expect(env.onOk).not.toHaveBeenCalled()
  await pass(2000)
  expect(env.onOk).toHaveBeenCalledOnce()
})

test('enough stones must be visited before the way home', async () => {
  const { env, walk } = await play({ ...map, goal: 'visit', k: 2 })
  await walk(1, 0)
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith('Önce daha çok taşa bas, sonra eve dön.')
  await walk(2, 0)
  await pass(3500)
  expect(env.onOk).toHaveBeenCalledOnce()
})

test('the way back is another one, and "again" starts anew', async () => {
  const { env, walk } = await play({ ...map, goal: 'loop' })
  await walk(1, 0)
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith('Bu aynı yol. Başka bir yol dene.')
  await pass(1450)
  await walk(1)
  await press('yol-nest-again')
  expect(path()).toBe('0')
  await walk(1, 2, 0)
  await pass(3000)
  expect(env.onOk).toHaveBeenCalledOnce()
})

test('the keyboard keeps its place from one map to the next', async () => {
  setWorldPref(true)
  const { given } = makeTestEnv()
  const level = { ...map, stones: [1, 3, 1, 5], goal: 'steps' as const, n: 2 }
  await render(
    <div style={{ display: 'flex', width: 900, height: 700 }}>
      <NestGame {...given} config={{ kind: 'nest', levels: [level, level] }} />
    </div>,
  )
  for (const stone of [1, 2]) {
    const button = page.getByTestId(`yol-nest-stone-${stone}`).element() as HTMLElement
    button.focus()
    button.click()
    await pass(50)
  }
  await pass(4000)
  await expect.poll(() => document.activeElement?.getAttribute('data-testid')).toMatch(/stone/)
  expect(path()).toBe('0')
})
