import '@tuvo/ui/styles.css'
import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { setWorldPref } from '../../../store/worldMode'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import BridgeGame from './BridgeGame'

const game = page.getByTestId('yol-bridge')
const fact = (name: string) => game.element().getAttribute(`data-${name}`)

async function lay(stone: number, gap: number) {
  await press(`yol-bridge-stone-${stone}`)
  await press(`yol-bridge-slot-${gap}`)
}

async function open(isWorld: boolean, level: object) {
  setWorldPref(isWorld)
  const { env, given, heard } = makeTestEnv('satir')
  await render(
    <div style={{ display: 'flex', width: 900, height: 700 }}>
      <BridgeGame {...given} config={{ kind: 'bridge', ...level }} />
    </div>,
  )
  return { env, heard }
}

beforeAll(() => initI18n('tr'))
runOnFastTime()

test.each([
  ['as a world', true],
  ['flat', false],
])(
  'a gap is heard between its neighbours, and the whole bridge is walked: %s',
  async (_, isWorld) => {
    const { env, heard } = await open(isWorld, {})
    expect(document.querySelectorAll('[data-world]')).toHaveLength(Number(isWorld))
    await press('yol-bridge-slot-1')
    expect(heard).toEqual([[64, 67]])
    await lay(4, 0)
    expect(heard[1]).toEqual([60, 65, 64])
    expect(env.onNo).toHaveBeenCalledExactlyOnceWith('Uymadı. İki yandaki sesi dinle.')
    await pass(950)
    expect(fact('fill')).toBe('_,_')
    await lay(4, 1)
    await lay(2, 0)
    await pass(1750)
    expect(fact('phase')).toBe('build')
    await pass(100)
    expect(heard.at(-1)).toEqual([60, 62, 64, 65, 67, 65, 64, 62, 60])
    expect(fact('phase')).toBe('walk')
    await pass(4200)
    expect(env.onOk).toHaveBeenCalledOnce()
  },
)

test('a stone laid meanwhile stays when a wrong one goes back', async () => {
  const { env } = await open(false, { blind: true, decoys: [6] })
  await lay(6, 0)
  await pass(400)
  await lay(2, 0)
  await pass(800)
  expect(fact('fill')).toBe('2,_')

  // A right stone that gives way to a wrong one stops the walk.
  await lay(4, 1)
  await pass(300)
  await lay(6, 1)
  await pass(3000)
  expect(fact('fill')).toBe('2,_')
  expect(fact('phase')).toBe('build')
  expect(env.onOk).not.toHaveBeenCalled()
})
