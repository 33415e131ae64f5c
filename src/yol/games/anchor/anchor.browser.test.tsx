import { beforeAll, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import AnchorGame from './AnchorGame'

beforeAll(() => initI18n('tr'))
runOnFastTime()

test('every kite needs an anchor that holds it, and sounds an octave above it', async () => {
  const { env, given, heard } = makeTestEnv('ravelo')
  const segments = [
    { notes: [3, 5, 3], options: [1, 2] },
    { notes: [4, 6], options: [1, 4] },
  ]
  await render(<AnchorGame {...given} config={{ kind: 'anchor', levels: [{ segments }] }} />)
  await press('yol-anchor-1')
  await pass(3000)
  expect(heard[0]).toEqual([64, 67, 64, 48])
  await press('yol-anchor-play')
  expect(heard).toHaveLength(1)

  await press('yol-anchor-kite-1')
  await press('yol-anchor-1')
  await pass(3000)
  await press('yol-anchor-play')
  await pass(6000)
  expect(env.onNo.mock.calls).toEqual([['2. uçurtmanın çapası uymadı. Başka çapa dene.']])
  expect(env.onOk).not.toHaveBeenCalled()

  // The loose kite lies in the child's hand again.
  await press('yol-anchor-4')
  await pass(3000)
  await press('yol-anchor-play')
  await pass(6000)
  expect(env.onOk).toHaveBeenCalledTimes(1)
})
