import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import CanonGame from './CanonGame'

beforeAll(() => initI18n('tr'))
runOnFastTime()

const play = [1, 2, 3, 1]

test('the later voice is found by ear, and shown after a wrong answer', async () => {
  const { env, given, heard } = makeTestEnv('satir')
  await render(
    <CanonGame
      {...given}
      play={play}
      config={{ kind: 'canon', task: 'hear', ask: 'second', offset: 1 }}
    />,
  )
  await press('yol-canon-answer-low')
  expect(env.onNo).toHaveBeenLastCalledWith('Önce dinle.')
  await press('yol-canon-play')
  await pass(3000)
  expect(heard[0]).toEqual([60, 62, 64, 60, 48, 50, 52, 48])

  expect(page.getByTestId('yol-canon-row-low').query()).toBeNull()
  await press('yol-canon-answer-high')
  expect(env.onNo).toHaveBeenLastCalledWith('Kayarak gelen satıra bak: yankı sonradan gelir.')
  expect(page.getByTestId('yol-canon-row-low').query()).not.toBeNull()
  await pass(1400)
  expect(heard).toHaveLength(2)
  await pass(3000)
  await press('yol-canon-answer-low')
  expect(env.onOk).toHaveBeenCalledOnce()
})

test('how much later the echo comes is told by counting', async () => {
  const { env, given, heard } = makeTestEnv('satir')
  const config = { kind: 'canon', task: 'hear', ask: 'late', offset: 2, other: 1 } as const
  await render(<CanonGame {...given} play={play} config={config} />)
  await press('yol-canon-play')
  await pass(3500)
  await press('yol-canon-answer-1')
  expect(env.onNo).toHaveBeenLastCalledWith('Kayan satır kaç taş sonra başlıyor, say.')
  await press('yol-canon-answer-2')
  expect(env.onOk).toHaveBeenCalledOnce()
  // The repetition was cancelled, so it doesn't sound over the praise.
  await pass(2000)
  expect(heard).toHaveLength(1)
})

test('a place for the echo is chosen once all were heard', async () => {
  const { env, given } = makeTestEnv('satir')
  const config = { kind: 'canon' as const, task: 'fit' as const, offsets: [1, 2], ok: [2] }
  await render(<CanonGame {...given} play={play} config={config} />)
  await press('yol-canon-listen-2')
  await pass(3500)
  await press('yol-canon-pick-2')
  expect(env.onNo).toHaveBeenLastCalledWith('Önce hepsini dinle.')
  await press('yol-canon-listen-1')
  await pass(3500)
  await press('yol-canon-pick-1')
  expect(env.onNo).toHaveBeenLastCalledWith(
    'Bu yerde iki ses birbirine çarpıyor. Başka bir yer dene.',
  )
  await press('yol-canon-pick-2')
  expect(env.onOk).toHaveBeenCalledOnce()
})

test('a written tune is judged when its echo was heard', async () => {
  const { env, given } = makeTestEnv('satir')
  const config = { kind: 'canon' as const, task: 'make' as const, write: 3, degrees: [1, 2, 3] }
  await render(<CanonGame {...given} config={{ ...config, offset: 1 }} />)
  const write = async (degrees: number[]) => {
    await press('yol-canon-clear')
    for (const degree of degrees) await press(`yol-canon-stone-${degree}`)
    await press('yol-canon-play')
    await pass(1500)
  }
  await write([3, 3, 3])
  expect(env.onNo).toHaveBeenLastCalledWith('En az iki farklı taş kullan, yoksa yankı duyulmaz.')
  await write([1, 2, 3])
  expect(env.onNo).toHaveBeenLastCalledWith(
    'İki ses aynı anda birbirine komşu çıkıyor. Bir notayı değiştir.',
  )
  await press('yol-canon-slot-1')
  await press('yol-canon-stone-3')
  await press('yol-canon-slot-2')
  await press('yol-canon-stone-1')
  await press('yol-canon-play')
  await pass(1500)
  expect(env.onOk).toHaveBeenCalledOnce()
})
