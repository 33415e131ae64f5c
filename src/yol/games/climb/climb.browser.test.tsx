import '@tuvo/ui/styles.css'
import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { setWorldPref } from '../../../store/worldMode'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import ClimbGame from './ClimbGame'

const game = page.getByTestId('yol-climb')
const fact = (name: string) => game.element().getAttribute(`data-${name}`)

const levels = [
  { ledges: [1, 3, 5], route: [1, 3, 5, 1] },
  { ledges: [1, 3, 5], route: [1, 5, 3, 1], plain: true as const },
]

beforeAll(() => initI18n('tr'))
runOnFastTime()

test.each([
  ['as a world', true],
  ['flat', false],
])('each right pad takes Zunu up, a wrong one tells where to: %s', async (_, isWorld) => {
  setWorldPref(isWorld)
  const { env, given, heard } = makeTestEnv()
  await render(
    <div style={{ display: 'flex', width: 700, height: 600 }}>
      <ClimbGame {...given} config={{ kind: 'climb', levels }} />
    </div>,
  )
  expect(document.querySelectorAll('[data-world]')).toHaveLength(Number(isWorld))
  await press('yol-pad-1')
  expect(env.onNo).toHaveBeenLastCalledWith('Daha yukarı! Daha yüksek bir pad dene.')
  await press('yol-pad-3')
  await press('yol-pad-5')
  await press('yol-pad-3')
  expect(env.onNo).toHaveBeenLastCalledWith('Daha aşağı! Daha alçak bir pad dene.')
  expect(fact('pos')).toBe('2')
  expect(heard).toHaveLength(0)

  // The whole way sounds again before the next mountain.
  await press('yol-pad-1')
  expect(heard).toEqual([[60, 64, 67, 60]])
  await press('yol-pad-3')
  await pass(4200)
  expect(fact('route')).toBe('1,5,3,1')
  for (const pad of [5, 3, 1]) await press(`yol-pad-${pad}`)
  expect(env.onOk).not.toHaveBeenCalled()
  await pass(2500)
  expect(env.onOk).toHaveBeenCalledOnce()
})
