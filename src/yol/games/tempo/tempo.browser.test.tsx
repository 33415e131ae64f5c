import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import type { GameConfig } from '../../kit'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import TempoGame from './TempoGame'

const game = page.getByTestId('yol-tempo')

async function open(config: Omit<GameConfig<'tempo'>, 'kind'>) {
  const test = makeTestEnv()
  await render(<TempoGame {...test.given} config={{ kind: 'tempo', ...config }} />)
  return test
}

const moveLever = (bpm: number) => page.getByTestId('yol-tempo-lever').fill(String(bpm))

beforeAll(() => initI18n('tr'))
runOnFastTime()

test.each([
  [100, "Zunu'nun treni daha yavaş. Kolu yavaşlat."],
  [120, "Zunu'nun treni daha hızlı. Kolu hızlandır."],
])('a train beside Zunu’s at %i wins after its beats', async (bpm, refusal) => {
  const { env } = await open({ task: 'match', bpm, hold: 4 })
  await press('yol-tempo-start')
  await pass((12 * 60000) / bpm)
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith(refusal)
  await moveLever(bpm)
  await pass((4 * 60000) / bpm)
  expect(env.onOk).toHaveBeenCalledOnce()
  expect(game.element().getAttribute('data-running')).toBe('false')
})

test('a train becomes faster, and then slower', async () => {
  const { env } = await open({ task: 'change', start: 100 })
  await press('yol-tempo-start')
  await pass(12 * 600)
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith(
    'Henüz olmadı. Kolu doğru yöne oynat ve orada tut.',
  )
  await moveLever(150)
  await pass(5 * 400)
  expect(game.element().getAttribute('data-zone')).toBe('1')
  await moveLever(60)
  await pass(5 * 1000)
  expect(env.onOk).toHaveBeenCalledOnce()
})

test('both tunes are heard before one is chosen, and again after a wrong one', async () => {
  const { env } = await open({ task: 'which', bpms: [100, 160], pick: 'faster' })
  const answer = Number(game.element().getAttribute('data-answer'))
  const listenToBoth = async () => {
    for (const card of [0, 1]) {
      await press(`yol-tempo-listen-${card}`)
      await pass(6 * 600)
    }
  }
  await press(`yol-tempo-pick-${answer}`)
  await listenToBoth()
  await press(`yol-tempo-pick-${1 - answer}`)
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith('Henüz olmadı. İki ezgiyi bir daha dinle.')
  await press(`yol-tempo-pick-${answer}`)
  await pass(500)
  expect(env.onOk).not.toHaveBeenCalled()
  await listenToBoth()
  await press(`yol-tempo-pick-${answer}`)
  await pass(500)
  expect(env.onOk).toHaveBeenCalledOnce()
})
