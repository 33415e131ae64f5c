import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import ProofGame from './ProofGame'

beforeAll(() => initI18n('tr'))
runOnFastTime()

const fact = (name: string) => page.getByTestId('yol-proof').element().getAttribute(`data-${name}`)

test('a check plays both tunes, and tells how many places differ', async () => {
  const { env, given, heard } = makeTestEnv('satir')
  const config = { kind: 'proof' as const, tune: [1, 3, 2], written: [1, 3, 4] }
  await render(<ProofGame {...given} config={config} />)
  await press('yol-proof-check')
  expect(env.onNo).toHaveBeenLastCalledWith('Hâlâ 1 yerde fark var. İkisini dinle.')
  expect(heard).toEqual([[60, 64, 65, 60, 64, 62]])
  // Locked while both sound.
  await press('yol-proof-stone-2')
  expect(page.getByTestId('yol-proof-pick-2').query()).toBeNull()
  await pass(3600)

  await press('yol-proof-stone-2')
  await press('yol-proof-pick-2')
  expect(fact('left')).toBe('0')
  await press('yol-proof-check')
  expect(env.onOk).not.toHaveBeenCalled()
  await pass(3600)
  expect(env.onOk).toHaveBeenCalledOnce()
  expect(env.onNo).toHaveBeenCalledOnce()
})

test('stones are made longer, put in and taken out', async () => {
  const { given } = makeTestEnv('satir')
  const config = {
    kind: 'proof' as const,
    tune: [{ d: 3, len: 2 }, 1, 5],
    written: [3, 2, 2, 5],
    lengths: true,
    edits: true,
  }
  await render(<ProofGame {...given} config={config} />)
  expect(fact('left')).toBe('3')
  await press('yol-proof-stone-0')
  await press('yol-proof-len-2')
  await press('yol-proof-stone-1')
  await press('yol-proof-remove')
  expect(fact('written')).toBe('3:2,2:1,5:1')
  await press('yol-proof-stone-1')
  await press('yol-proof-insert')
  await press('yol-proof-pick-1')
  expect(fact('written')).toBe('3:2,1:1,2:1,5:1')
  await press('yol-proof-add-end')
  expect(fact('written')).toBe('3:2,1:1,2:1,5:1,5:1')
  expect(fact('left')).toBe('2')
})
