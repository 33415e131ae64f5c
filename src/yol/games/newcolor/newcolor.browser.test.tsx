import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import NewcolorGame from './NewcolorGame'

beforeAll(() => initI18n('tr'))
runOnFastTime()

test('a sound is old or new, and a new one also has a name', async () => {
  const { env, given } = makeTestEnv('satir')
  const config = { kind: 'newcolor' as const, task: 'sound' as const, items: [1, 2] }
  await render(<NewcolorGame {...given} config={config} />)
  await press('yol-newcolor-hear')
  await pass(1000)
  await press('yol-newcolor-new')
  expect(env.onNo).toHaveBeenLastCalledWith('Tekrar dinle. Bildiğimiz renklerden biri mi?')
  await pass(1000)
  await press('yol-newcolor-old')
  // The next sound comes by itself.
  await pass(2000)
  await press('yol-newcolor-new')
  await press('yol-newcolor-which-4')
  expect(env.onNo).toHaveBeenLastCalledWith('Öbür yeni renk olabilir. Tekrar dinle.')
  await pass(2000)
  await press('yol-newcolor-which-2')
  // A second touch while the game goes on counts for nothing.
  await press('yol-newcolor-which-2')
  await pass(1000)
  expect(env.onOk).toHaveBeenCalledOnce()
})

test.each([
  ['at once after an old colour', 1, ['old'], 900],
  ['after a new one was touched and has rung out', 2, ['new', 'which-2'], 1400],
])('the pause before the next sound begins %s', async (_, first, answers, pauseMs) => {
  const { given, heard } = makeTestEnv('satir')
  const config = { kind: 'newcolor' as const, task: 'sound' as const, items: [first, 5] }
  await render(<NewcolorGame {...given} config={config} />)
  await press('yol-newcolor-hear')
  await pass(1000)
  for (const answer of answers) await press(`yol-newcolor-${answer}`)
  await pass(pauseMs - 50)
  expect(heard).toHaveLength(1)
  await pass(100)
  expect(heard).toHaveLength(2)
})

test('the one new colour of a tune shows all others when it is found', async () => {
  const { env, given } = makeTestEnv('satir')
  const config = { kind: 'newcolor' as const, task: 'hide' as const, tunes: [[1, 3, 4, 5]] }
  await render(<NewcolorGame {...given} config={config} />)
  await press('yol-newcolor-hear')
  await pass(2100)
  await press('yol-newcolor-stone-1')
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith('O değil. Bir daha dinle.')
  await pass(2100)
  await press('yol-newcolor-stone-2')
  await expect.element(page.getByTestId('yol-newcolor-stone-2')).toHaveAttribute('data-state', 'ok')
  await pass(800)
  expect(env.onOk).toHaveBeenCalledOnce()
})
