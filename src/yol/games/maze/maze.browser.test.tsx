import '@tuvo/ui/styles.css'
import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { setWorldPref } from '../../../store/worldMode'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import MazeGame from './MazeGame'

const game = page.getByTestId('yol-maze')
const fact = (name: string) => game.element().getAttribute(`data-${name}`)
const correct = () => Number(fact('correct'))

beforeAll(() => initI18n('tr'))
runOnFastTime()

test.each([
  ['as a world', true],
  ['flat', false],
])('the ways that sound like Zunu lead through the maze: %s', async (_, isWorld) => {
  setWorldPref(isWorld)
  const { env, given, heard } = makeTestEnv()
  const forks = [
    { target: [5, 1], distractors: [[1, 5]] },
    { target: [3], distractors: [[5]] },
  ]
  await render(
    <div style={{ display: 'grid', width: 700, height: 800 }}>
      <MazeGame {...given} config={{ kind: 'maze', forks }} />
    </div>,
  )
  expect(document.querySelectorAll('[data-world]')).toHaveLength(Number(isWorld))
  await press('yol-maze-hear')
  expect([fact('phase'), heard]).toEqual(['hear', [[67, 60]]])
  await press(`yol-maze-play-${1 - correct()}`)
  expect(heard[1]).toEqual([60, 67])

  await press(`yol-maze-go-${1 - correct()}`)
  expect(env.onNo).toHaveBeenLastCalledWith("Zunu'yu bir daha dinle, notaların sırasına dikkat et.")
  expect(fact('phase')).toBe('bounce')
  await pass(1500)
  expect(heard[2]).toEqual([67, 60])

  await press(`yol-maze-go-${correct()}`)
  expect(fact('phase')).toBe('reveal')
  await pass(1150)
  expect(fact('fork')).toBe('1')
  await pass(650)
  expect(heard[3]).toEqual([64])
  await press(`yol-maze-go-${1 - correct()}`)
  expect(env.onNo).toHaveBeenLastCalledWith("Zunu'nun sesi daha alçaktı.")
  await pass(800)

  await press(`yol-maze-go-${correct()}`)
  await pass(1900)
  expect([fact('phase'), heard.at(-1)]).toEqual(['path', [67, 60, 64]])
  expect(env.onOk).not.toHaveBeenCalled()
  await pass(1500)
  expect(env.onOk).toHaveBeenCalledOnce()
  expect(fact('phase')).toBe('done')
})

test('Zunu goes back from a wrong pad, which stays marked a little longer', async () => {
  setWorldPref(false)
  const { given } = makeTestEnv()
  const forks = [{ target: [3], distractors: [[5]] }]
  await render(<MazeGame {...given} config={{ kind: 'maze', forks }} />)
  const seen = () =>
    ['.maze-walker.is-there', '.is-retry'].map((sign) => document.querySelector(sign) !== null)
  await press(`yol-maze-go-${1 - correct()}`)
  expect(seen()).toEqual([true, true])
  await pass(400)
  expect(seen()).toEqual([false, true])
})
