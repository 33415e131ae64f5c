import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import FormGame from './FormGame'

const game = page.getByTestId('yol-form')
const fact = (name: string) => game.element().getAttribute(`data-${name}`)
const couple = async (ids: string) => {
  for (const id of ids) await press(`yol-form-add-${id}`)
}

beforeAll(() => initI18n('tr'))
runOnFastTime()

test('a train is judged when it has sounded to its end', async () => {
  const { env, given, heard } = makeTestEnv()
  const wagons = [
    { id: 'A' as const, play: [1, 3] },
    { id: 'B' as const, play: [5] },
  ]
  await render(<FormGame {...given} config={{ kind: 'form', wagons, plan: ['A', 'B', 'A'] }} />)
  await couple('AB')
  const [engine, first, second] = [...page.getByTestId('yol-form-train').element().children].map(
    (part) => part.getBoundingClientRect().left,
  )
  expect(engine).toBeLessThan(first)
  expect(first).toBeLessThan(second)
  await press('yol-form-play')
  expect(env.onNo).not.toHaveBeenCalled()
  await pass(1700)
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith('Tren A-B-A sırasında olmalı.')

  await couple('AAAAA')
  expect(fact('train')).toBe('ABAAAA')
  for (let extra = 0; extra < 3; extra++) await press('yol-form-car-3')
  await press('yol-form-play')
  await pass(2700)
  expect(heard).toEqual([
    [60, 64, 67],
    [60, 64, 67, 60, 64],
  ])
  expect(env.onOk).toHaveBeenCalledOnce()
})

test('wagons are written one after the other, and again', async () => {
  const { env, given } = makeTestEnv()
  const wagons = [
    { id: 'A' as const, write: 2 },
    { id: 'B' as const, write: 2 },
  ]
  const config = {
    kind: 'form' as const,
    wagons,
    degrees: [1, 5, 8],
    rule: { first: 'A' as const },
  }
  await render(<FormGame {...given} config={config} />)
  await expect.element(page.getByTestId('yol-pad-3')).toHaveClass('is-dimmed')
  await expect.element(page.getByTestId('yol-pad-5')).not.toHaveClass('is-dimmed')
  await press('yol-pad-3')
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith('Bu vagon için şu dereceleri kullan: 1, 5.')
  for (const pad of [1, 5, 5]) await press(`yol-pad-${pad}`)
  expect(page.getByTestId('yol-form-writing').element().textContent).toBe(
    "B vagonu için pad'e dokun: 1 nota kaldı.",
  )
  await press('yol-pad-1')
  await couple('ABA')
  await press('yol-form-rewrite-A')
  expect([fact('train'), fact('ready')]).toEqual(['B', 'false'])
  await press('yol-form-rewrite-B')
  await press('yol-pad-5')
  expect(page.getByTestId('yol-form-writing').element().textContent).toContain('B vagonu')
})
