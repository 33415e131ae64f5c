/*
 * Plays three rounds in one go: making groups, finding them by ear and counting them. Each round
 * must be solved before the next appears, so the steps cannot be reordered, and the waits cover
 * the playing of a string and the delay after a solution.
 */
import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import GroupGame from './GroupGame'

const STRING_MS = 2500
const mine = () => page.getByTestId('yol-group-mine').element().getAttribute('data-mine')

beforeAll(() => initI18n('tr'))
runOnFastTime()

test('groups are made, found and counted', async () => {
  const { env, given, heard } = makeTestEnv()
  const levels = [
    { task: 'make' as const, target: [2, 3] },
    {
      task: 'find' as const,
      target: [2, 2, 3],
      options: [
        [2, 3, 2],
        [3, 2, 2],
        [2, 2, 3],
      ],
    },
    { task: 'count' as const, target: [2, 2, 3] },
  ]
  await render(<GroupGame {...given} config={{ kind: 'group', seed: 3, levels }} />)
  await press('yol-group-bead-2')
  await press('yol-group-play')
  expect(env.onNo).toHaveBeenLastCalledWith('Henüz 2+3 değil. Vurgulara bak.')
  // The groups are 3+2 here. Each of the five beads has a shaker, and the two strong ones add a
  // kick before it, which makes seven sounds.
  expect(heard[0]).toEqual(['kick', 'shaker', 'shaker', 'shaker', 'kick', 'shaker', 'shaker'])
  // The second touch on bead 2 takes its cut away; the cut after bead 1 then gives 2+3.
  await press('yol-group-bead-2')
  await press('yol-group-bead-1')
  expect(mine()).toBe('2+3')
  await pass(STRING_MS)

  const answer = Number(page.getByTestId('yol-group-cards').element().getAttribute('data-answer'))
  // Picking before all cards were heard must have no effect, even on the right card: the same
  // round goes on below.
  await press(`yol-group-pick-${answer}`)
  for (const card of [0, 1, 2]) {
    await press(`yol-group-listen-${card}`)
    await pass(STRING_MS)
  }
  // The remainder keeps the number within the three cards, so this is always a wrong one.
  await press(`yol-group-pick-${(answer + 1) % 3}`)
  expect(env.onNo).toHaveBeenLastCalledWith('Vurgular 2+2+3 gibi gelmeli. Bir daha dinle.')
  await press(`yol-group-pick-${answer}`)
  await pass(900)

  const baskets = () => page.getByTestId('yol-group-bead').element().querySelectorAll('.is-first')
  // One basket is there before each wrong answer; only after the second do the three groups of
  // 2+2+3 show.
  for (const beads of [2, 4]) {
    expect(baskets()).toHaveLength(1)
    await press(`yol-group-answer-${beads}`)
  }
  expect(env.onNo).toHaveBeenLastCalledWith('Vurgudan vurguya say. Bir daha dinle.')
  expect(baskets()).toHaveLength(3)
  await press('yol-group-answer-3')
  await pass(900)
  // Success is reported once for the whole game, not once per round.
  expect(env.onOk).toHaveBeenCalledOnce()
})
