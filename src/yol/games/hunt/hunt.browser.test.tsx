import { beforeAll, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import HuntGame from './HuntGame'

/** Copies at the first and the tenth note, a trap at the sixth. */
const level = {
  motif: [1, 3, 2],
  tune: [1, 3, 2, 6, 6, 2, 4, 5, 6, 3, 5, 4],
  match: 'near' as const,
  maxFalse: 0,
  noteMs: 500,
}

beforeAll(() => initI18n('tr'))
runOnFastTime()

test.each([
  ['each copy is called', [0, 9], undefined],
  ['one goes by', [0], 'Motifi bir daha dinle. Ezgide 2 tane var.'],
  ['the trap is called too', [0, 6, 9], 'Yalnız motifi duyunca dokun.'],
])('a hunt in which %s', async (_, notes, refusal) => {
  const { env, given } = makeTestEnv('ravelo')
  await render(<HuntGame {...given} config={{ kind: 'hunt', levels: [level] }} />)
  await press('yol-hunt-start')
  for (const note of level.tune.keys()) {
    if (notes.includes(note)) await press('yol-hunt-pad')
    await pass(500)
  }
  await pass(1000)
  expect(env.onNo.mock.calls).toEqual(refusal ? [[refusal]] : [])
  expect(env.onOk).toHaveBeenCalledTimes(refusal ? 0 : 1)
})
