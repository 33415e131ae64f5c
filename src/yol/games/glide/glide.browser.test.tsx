/*
 * Draws finger paths over the glide row and checks what is sounded and what is answered. Places
 * are fractions of the row's width, and the judgement comes only after 1400 ms without a touch, so
 * each test has to let that time pass.
 */
import { beforeAll, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import type { GameConfig } from '../../kit'
import { makeTestEnv } from '../testEnv'
import { fingerOn } from '../testFinger'
import { TestRoom } from '../testRoom'
import { pass, runOnFastTime } from '../testTime'
import GlideGame from './GlideGame'

const finger = fingerOn('yol-glide-row')

/**
 * Five stones share the row, each a fifth wide: x 0.05 lies on stone 1, 0.5 on stone 3 and 0.95 on
 * stone 5.
 */
async function open(rules: Omit<GameConfig<'glide'>, 'kind' | 'degrees'>) {
  const test = makeTestEnv('satir')
  await render(
    <TestRoom>
      <GlideGame {...test.given} config={{ kind: 'glide', degrees: [1, 2, 3, 4, 5], ...rules }} />
    </TestRoom>,
  )
  return test
}

beforeAll(() => initI18n('tr'))
runOnFastTime()

test('a fast slide sounds every stone it passes, and wins', async () => {
  const { env } = await open({ task: 'up' })
  await finger.draw([0.05, 0.5], [0.95, 0.5])
  expect(env.audio.preview).toHaveBeenCalledTimes(5)
  expect(env.onOk).not.toHaveBeenCalled()
  await pass(1400)
  expect(env.onOk).toHaveBeenCalledOnce()
})

test('touches in quick succession are one attempt', async () => {
  const { env } = await open({ task: 'skip' })
  await finger.draw([0.05, 0.5], [0.95, 0.5])
  await pass(1400)
  expect(env.onNo).toHaveBeenLastCalledWith(
    'Olmadı. Komşu taşa değil, bir taş atlayarak çal. Her seferinde parmağını kaldır.',
  )
  // The three touches land on stones 1, 3 and 5. The pauses of 1000 ms stay below the 1400 ms
  // wait, so no touch is judged alone.
  for (const x of [0.1, 0.5, 0.9]) {
    await finger.draw([x, 0.5])
    await pass(1000)
  }
  // Together with the last 1000 ms this completes the wait.
  await pass(400)
  expect(env.onOk).toHaveBeenCalledOnce()
})

// The first slide begins on 1 where "down" begins on the highest stone. The second stops at 0.7 *
// 5 = 3.5, which is stone 4. The third reaches the turn but never comes back.
test.each<[GameConfig<'glide'>['task'], number, number, string]>([
  ['down', 0.05, 0.95, 'Olmadı. İşaretli başlama taşından başla.'],
  ['up', 0.05, 0.7, 'Olmadı. Biraz daha devam et, sona kadar.'],
  ['upDown', 0.05, 0.95, 'Olmadı. Biraz daha devam et, sona kadar.'],
])('%s, but from %f to %f', async (task, from, to, refusal) => {
  const { env } = await open({ task })
  await finger.draw([from, 0.5], [to, 0.5])
  await pass(1400)
  expect(env.onNo.mock.calls).toEqual([[refusal]])
})
