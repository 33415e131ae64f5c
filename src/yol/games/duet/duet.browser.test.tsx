import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import DuetGame from './DuetGame'

const config = {
  kind: 'duet' as const,
  degrees: [1, 3, 5],
  rounds: 2,
  questions: [
    [3, 5],
    [5, 3],
  ],
}

beforeAll(() => initI18n('tr'))
runOnFastTime()

test('question and answer sound together, and an answer that stays away asks again', async () => {
  const { env, given, heard } = makeTestEnv()
  await render(<DuetGame {...given} config={config} />)
  await press('yol-duet-replay')
  await pass(1400)
  await press('yol-pad-5')
  await press('yol-pad-3')
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith('Olmadı. Cevabını ev sesinde bitir.')
  await pass(1400)
  expect(heard).toEqual([
    [64, 67],
    [64, 67],
  ])

  await pass(1400)
  await press('yol-pad-5')
  await press('yol-pad-1')
  expect(heard[2]).toEqual([64, 67, 67, 60])
  await pass(4500)
  expect(page.getByTestId('yol-duet').element().getAttribute('data-round')).toBe('2')
  expect(env.onOk).not.toHaveBeenCalled()

  await press('yol-duet-replay')
  await pass(1400)
  await press('yol-pad-1')
  await press('yol-pad-1')
  await pass(3500)
  expect(env.onOk).toHaveBeenCalledOnce()
})

test('the pads stay in their place when it is the turn of the child', async () => {
  await page.viewport(1024, 768)
  await render(<DuetGame {...makeTestEnv().given} config={config} />)
  const placeOfPad = () => page.getByTestId('yol-pad-1').element().getBoundingClientRect().top
  const first = placeOfPad()
  await press('yol-duet-replay')
  await pass(1400)
  await expect.element(page.getByText('2 nota çal ve ev sesinde bitir.')).toBeVisible()
  expect(placeOfPad()).toBe(first)
})
