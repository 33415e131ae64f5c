import type { CSSProperties } from 'react'
import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import DiceGame from './DiceGame'

const game = page.getByTestId('yol-dice')
const fact = (name: string) => game.element().getAttribute(`data-${name}`)
const write = async (...degrees: number[]) => {
  for (const degree of degrees) await press(`yol-dice-stone-${degree}`)
}

beforeAll(() => initI18n('tr'))
runOnFastTime()

test('a tune keeps the rules of all dice, and each broken one is named', async () => {
  const { env, given, heard } = makeTestEnv()
  const twice = <Face,>(face: Face) => [face, face]
  await render(
    <DiceGame
      {...given}
      config={{
        kind: 'dice',
        degrees: [1, 3, 5],
        slots: 3,
        dice: [
          twice({ type: 'end' as const, degree: 1 }),
          twice({ type: 'rhythm' as const, pattern: 'ls' }),
          twice({ type: 'jump' as const, count: 1 }),
        ],
      }}
    />,
  )
  await press('yol-dice-roll')
  expect(fact('phase')).toBe('rolling')
  await pass(800)
  expect(fact('faces')).toBe('end:1|rhythm:ls|jump:1')

  await write(1, 3, 5)
  expect(env.onNo).toHaveBeenLastCalledWith('Olmadı. Son taş 1 olsun.')
  await write(1)
  expect(env.onNo).toHaveBeenLastCalledWith('Olmadı. Zardaki ritim ezgide geçsin.')
  await press('yol-dice-slot-0')
  await press('yol-dice-len')
  expect(env.onNo).toHaveBeenLastCalledWith(
    'Olmadı. Zardaki kadar sıçrama olsun (3 ses ya da daha fazla atla).',
  )
  expect(fact('lens')).toBe('2,1,1')
  await press('yol-dice-slot-1')
  await write(5)
  expect(env.onNo).toHaveBeenCalledTimes(4)
  await press('yol-dice-slot-0')
  await write(5)
  expect(heard).toEqual([[67, 67, 60]])
  await pass(2000)
  expect(env.onOk).toHaveBeenCalledOnce()
})

test('the stone that a refusal asks for goes where it belongs', async () => {
  const { env, given } = makeTestEnv()
  const twice = <Face,>(face: Face) => [face, face]
  const dice = [
    twice({ type: 'start' as const, degree: 5 }),
    twice({ type: 'end' as const, degree: 1 }),
    twice({ type: 'jump' as const, count: 1 }),
  ]
  await render(
    <DiceGame {...given} config={{ kind: 'dice', degrees: [1, 3, 5], slots: 4, dice }} />,
  )
  await press('yol-dice-roll')
  await pass(800)
  await write(1, 3, 3, 3)
  expect(env.onNo).toHaveBeenLastCalledWith('Olmadı. İlk taş 5 olsun.')
  await write(5)
  expect(env.onNo).toHaveBeenLastCalledWith('Olmadı. Son taş 1 olsun.')
  await write(1)
  expect(env.onNo).toHaveBeenLastCalledWith(expect.stringContaining('sıçrama'))
  expect(fact('slots')).toBe('5,3,3,1')
  await write(1)
  expect(fact('slots')).toBe('5,1,3,1')
  await pass(2000)
  expect(env.onOk).toHaveBeenCalledOnce()
})

test('a new roll brings other rules and empty places', async () => {
  const { given } = makeTestEnv()
  const counts = [4, 5].map((count) => ({ type: 'count' as const, count }))
  const starts = [1, 3].map((degree) => ({ type: 'start' as const, degree }))
  const config = { kind: 'dice' as const, degrees: [1, 3, 5], dice: [counts, starts] }
  await render(<DiceGame {...given} config={config} />)
  for (let turn = 0; turn < 6; turn++) {
    const before = fact('faces')
    await press('yol-dice-roll')
    await pass(800)
    expect(fact('faces')).not.toBe(before)
    const count = Number(/count:(\d)/.exec(fact('faces') ?? '')?.[1])
    expect(fact('slots')).toBe(Array(count).fill('_').join())
    await write(5)
  }
})

test('on the smallest phones eight places stand in one row', async () => {
  await page.viewport(360, 640)
  const { given } = makeTestEnv()
  const twice = <Face,>(face: Face) => [face, face]
  const dice = [
    twice({ type: 'count' as const, count: 8 }),
    twice({ type: 'start' as const, degree: 1 }),
  ]
  const room = { width: 336, '--room-w': '336px', '--room-h': '351px' } as CSSProperties
  await render(
    <div style={room}>
      <DiceGame {...given} config={{ kind: 'dice', degrees: [1, 3, 5], dice }} />
    </div>,
  )
  await press('yol-dice-roll')
  await pass(800)
  const places = page.getByTestId('yol-dice-strip').getByRole('button').elements()
  expect(places).toHaveLength(8)
  expect(new Set(places.map((place) => place.getBoundingClientRect().top)).size).toBe(1)
})
