import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import LineupGame from './LineupGame'

beforeAll(() => initI18n('tr'))
runOnFastTime()

test.each([
  ['copy', 'O değil. Şüpheliyi bir daha dinle.'],
  ['tempo', 'Hızı boşver. Ezgiye kulak ver.'],
  ['shift', 'Başka sesten başlar ama ezgi aynıdır.'],
  ['near', 'Çok benziyorlar. Her notayı dinle.'],
] as const)(
  'a wrong accusation in a case of "%s" lets the child listen again',
  async (disguise, text) => {
    const { env, given, heard } = makeTestEnv('ravelo')
    const degrees = [1, 2, 3, 4, 5]
    await render(<LineupGame {...given} config={{ kind: 'lineup', degrees, seed: 3, disguise }} />)
    const answer = Number(page.getByTestId('yol-lineup').element().getAttribute('data-answer'))

    await press('yol-lineup-suspect')
    await pass(6000)
    const suspect = heard[heard.length - 1]
    await press(`yol-lineup-${(answer + 1) % 4}`)
    await press('yol-lineup-accuse')
    expect(env.onNo).toHaveBeenCalledExactlyOnceWith(text)
    await pass(8000)
    expect(heard[heard.length - 1]).toEqual(suspect)

    await press(`yol-lineup-${answer}`)
    await press('yol-lineup-accuse')
    await pass(2000)
    expect(env.onOk).toHaveBeenCalledTimes(1)
  },
)
