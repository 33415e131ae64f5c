import '@tuvo/ui/styles.css'
import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { setWorldPref } from '../../../store/worldMode'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import ElevatorGame from './ElevatorGame'

const game = page.getByTestId('yol-elevator')
const fact = (name: string) => game.element().getAttribute(`data-${name}`)
const status = page.getByTestId('yol-elevator-status')
const send = (floor: number) => press(`yol-elevator-floor-${floor}`)

const levels = [{ routes: [[5], [8]] }, { routes: [[8, 5]], blind: true as const }]

beforeAll(() => initI18n('tr'))
runOnFastTime()

test.each([
  ['as a world', true],
  ['flat', false],
])('the lift is sent to the floors that Zunu sings: %s', async (_, isWorld) => {
  setWorldPref(isWorld)
  const { env, given, heard } = makeTestEnv('ravelo')
  await render(
    <div style={{ display: 'grid', width: 800, height: 700 }}>
      <ElevatorGame {...given} config={{ kind: 'elevator', levels }} />
    </div>,
  )
  expect(document.querySelectorAll('[data-world]')).toHaveLength(Number(isWorld))
  await send(5)
  expect(env.onNo).toHaveBeenLastCalledWith("Önce Zunu'yu dinle.")
  await press('yol-elevator-hear')
  await pass(700)
  expect(heard).toEqual([[67]])

  await send(3)
  await pass(100)
  expect([fact('lift'), fact('moving')]).toEqual(['2', 'true'])
  await pass(800)
  expect(env.onNo).toHaveBeenLastCalledWith("Zunu'nun sesi daha yüksekti.")
  expect(fact('lift')).toBe('1')
  await send(5)
  expect(heard.at(-1)).toEqual([62, 64, 65, 67])
  await pass(1400)
  expect(fact('lift')).toBe('5')
  await pass(900)
  expect([fact('round'), fact('lift'), fact('heard')]).toEqual(['1', '1', 'false'])
  await press('yol-elevator-hear')
  await pass(700)
  await send(8)
  await pass(3100)

  // The floors of the second house tell nothing until the route is done.
  expect([fact('level'), fact('revealed')]).toEqual(['1', 'false'])
  await press('yol-elevator-hear')
  await pass(1500)
  await send(8)
  await pass(2200)
  await expect.element(status).toHaveTextContent('Durak 2/2: asansörü gönder.')
  await send(6)
  await pass(900)
  expect(env.onNo).toHaveBeenLastCalledWith("Zunu'nun sesi daha alçaktı.")
  expect(fact('stops')).toBe('')
  await send(8)
  await pass(2200)
  await send(5)
  await pass(1100)
  expect([fact('stops'), fact('revealed')]).toEqual(['8,5', 'true'])
  expect(env.onOk).not.toHaveBeenCalled()
  await pass(900)
  expect(env.onOk).toHaveBeenCalledOnce()
})

test('Zunu sings anew, and gives way to the lift, but nothing cuts in on its ride', async () => {
  setWorldPref(false)
  const { given, heard } = makeTestEnv('ravelo')
  await render(<ElevatorGame {...given} config={{ kind: 'elevator', routes: [[5]] }} />)
  await press('yol-elevator-hear')
  await pass(400)
  await press('yol-elevator-hear')
  // Only what has sounded to its end was heard.
  await pass(400)
  expect(fact('heard')).toBe('false')
  await pass(400)
  expect(fact('heard')).toBe('true')

  await press('yol-elevator-hear')
  await send(2)
  await press('yol-elevator-hear')
  await send(5)
  expect(heard).toEqual([[67], [67], [67], [62]])
})
