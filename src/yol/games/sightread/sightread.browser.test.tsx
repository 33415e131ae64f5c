import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import SightreadGame from './SightreadGame'

const COUNT_MS = 4000
const status = page.getByTestId('yol-sightread-status')
const note = (index: number) => page.getByTestId(`yol-sightread-staff-note-${index}`)

beforeAll(() => initI18n('tr'))
runOnFastTime()

async function showGame(practice: boolean, ...tunes: number[][]) {
  const { env, given } = makeTestEnv('ravelo')
  const levels = tunes.map((tune) => ({ tune, bpm: 60 }))
  await render(<SightreadGame {...given} config={{ kind: 'sightread', practice, levels }} />)
  return env
}

async function playRun(taps: [ms: number, pad: number][]) {
  await press('yol-sightread-start')
  await pass(COUNT_MS)
  let now = 0
  for (const [ms, pad] of taps) {
    await pass(ms - now)
    now = ms
    await press(`yol-pad-${pad}`)
  }
  await pass(6000)
}

const late = 'İmleç notaya gelince çal. Bir daha dene.'
const many = 'Yalnız imleç notadayken çal. Bir daha dene.'
test.each([
  ['every note in time', [1, 2, 3], [0, 1000, 2300], undefined],
  ['one note missed', [1, 2], [0, 1000], late],
  ['mostly stray taps', [5, 6, 7, 1], [0, 200, 400, 600], many],
])('a run with %s', async (_, pads, times, refusal) => {
  const env = await showGame(false, [1, 2, 3])
  await playRun(pads.map((pad, index) => [times[index], pad]))
  expect(env.onNo.mock.calls).toEqual(refusal ? [[refusal]] : [])
  expect(env.onOk).toHaveBeenCalledTimes(refusal ? 0 : 1)
})

test('the cursor waits in practice, helps after two wrong pads, and then runs by itself', async () => {
  const env = await showGame(true, [1, 3], [1])
  await press('yol-pad-2')
  await press('yol-pad-5')
  expect(env.onNo.mock.calls).toEqual([['Daha alçak bir pad dene.'], ['Daha alçak bir pad dene.']])
  await expect.element(page.getByTestId('yol-pad-1')).toHaveClass('is-glow')
  await press('yol-pad-1')
  await press('yol-pad-1')
  expect(env.onNo).toHaveBeenCalledTimes(2)
  await expect.element(note(0)).toHaveAttribute('data-state', 'ok')
  await expect.element(page.getByTestId('yol-pad-3')).not.toHaveClass('is-glow')
  await press('yol-pad-3')
  await expect.element(status).toHaveTextContent('Güzel! Şimdi imleç kendi akacak.')
  expect(env.ctl.feedback.mock.calls).toEqual([['good'], ['good']])

  await playRun([
    [0, 1],
    [1000, 3],
  ])
  await expect.element(status).toHaveTextContent("İmleç bekler. Notanın pad'ine dokun.")
  expect(env.onOk).not.toHaveBeenCalled()
})

test('a note that was met shows it while the run goes on', async () => {
  await showGame(false, [1, 2])
  await press('yol-sightread-start')
  await pass(COUNT_MS - 600)
  await press('yol-pad-1')
  await pass(400)
  await press('yol-pad-1')
  await expect.element(note(0)).toHaveAttribute('data-state', 'ok')
  await expect.element(page.getByTestId('yol-sightread')).toHaveAttribute('data-hits', '1')
})
