import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import PunctGame from './PunctGame'

beforeAll(() => initI18n('tr'))
runOnFastTime()

test('each sentence gets its mark, and the next one is heard by itself', async () => {
  const { env, given, heard } = makeTestEnv()
  const config = {
    kind: 'punct' as const,
    comma: true,
    tunes: [
      [1, 3, 5],
      [1, 5, 3],
      [5, 3, 1],
    ],
  }
  await render(<PunctGame {...given} config={config} />)
  await press('yol-punct-stop')
  expect(env.onNo).not.toHaveBeenCalled()
  await press('yol-punct-hear')
  await pass(1600)
  await press('yol-punct-stop')
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith('Sonu: eve mi vardı, açık mı, durdu mu?')
  expect(heard).toHaveLength(2)

  for (const mark of ['question', 'comma', 'stop']) {
    await pass(1600)
    await press(`yol-punct-${mark}`)
    await pass(950)
  }
  expect(page.getByTestId('yol-punct').element().getAttribute('data-stamped')).toBe(
    'question,comma,stop',
  )
  expect(env.onOk).toHaveBeenCalledOnce()
})
