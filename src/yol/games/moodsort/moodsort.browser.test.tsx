import type { MoodBubble } from '@tuvo/lessons'
import { beforeAll, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import MoodsortGame from './MoodsortGame'
import { moodHint } from './rules'

beforeAll(() => initI18n('tr'))
runOnFastTime()

test('a bubble is heard first, and stays when it is put into the wrong basket', async () => {
  const { env, given } = makeTestEnv('ravelo')
  const bubbles: MoodBubble[] = [
    { mode: 'minor', shape: [1, 3, 5], pace: 'fast' },
    { mode: 'major', shape: [1, 3, 5] },
  ]
  await render(<MoodsortGame {...given} config={{ kind: 'moodsort', levels: [{ bubbles }] }} />)
  await press('yol-moodsort-minor')
  await press('yol-moodsort-bubble-0')
  await pass(2000)
  await press('yol-moodsort-major')
  expect(env.onNo.mock.calls).toEqual([
    ['Hızlı ama hüzünlü olabilir. Hıza değil, renge kulak ver.'],
  ])
  await press('yol-moodsort-minor')
  await press('yol-moodsort-bubble-1')
  await pass(3000)
  expect(env.onOk).not.toHaveBeenCalled()
  await press('yol-moodsort-major')
  expect(env.onOk).toHaveBeenCalledTimes(1)
  expect(env.onNo).toHaveBeenCalledTimes(1)
})

test.each<[Omit<MoodBubble, 'shape'>, string]>([
  [{ mode: 'minor', pace: 'fast', register: 'high' }, 'hintFast'],
  [{ mode: 'major', pace: 'slow' }, 'hintSlow'],
  [{ mode: 'minor', register: 'high' }, 'hintRegister'],
  [{ mode: 'major', register: 'high', pace: 'fast' }, 'hintListen'],
])('what led the ear astray with %o is %s', (bubble, hint) => {
  expect(moodHint({ shape: [1, 3], ...bubble })).toBe(hint)
})
