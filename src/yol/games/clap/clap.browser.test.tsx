import { beforeAll, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import ClapGame from './ClapGame'

/** Claps at 0, 500 and 750 ms. */
const config = { kind: 'clap' as const, pattern: [2, 1, 1] }
const DEMO_MS = 750 + 200 + 350
const game = page.getByTestId('yol-clap')

async function clap(...times: number[]) {
  let now = 0
  for (const ms of times) {
    await pass(ms - now)
    now = ms
    await press('yol-clap-pad')
  }
}

beforeAll(() => initI18n('tr'))
runOnFastTime()

test.each([
  ['the rhythm itself', [0, 480, 760], 500, undefined],
  ['too few claps', [0, 500], 2700, 'Eksik vuruş var. Bir daha dinle.'],
  ['a double tap for each clap', [0, 350, 500, 650, 750, 900], 500, undefined],
  ['too many', [0, 500, 750, 1150], 50, "Fazla vuruş oldu. Zunu'nun kaç vuruş yaptığını say."],
  ['other gaps', [0, 250, 750], 500, 'Vuruşların arası farklı. Bir daha dinle.'],
])('%s', async (_, times, quietMs, refusal) => {
  const { env, given, heard } = makeTestEnv()
  await render(<ClapGame {...given} config={config} />)
  await press('yol-clap-pad')
  await press('yol-clap-listen')
  await pass(DEMO_MS + 50)
  await clap(...times)
  await pass(quietMs)
  expect(env.onNo.mock.calls).toEqual(refusal ? [[refusal]] : [])
  expect(env.onOk).toHaveBeenCalledTimes(refusal ? 0 : 1)
  expect(env.audio.drum).toHaveBeenCalledTimes(times.length + 1)
  if (refusal) expect(document.querySelectorAll('.is-hit')).toHaveLength(0)
  await pass(1500)
  expect(heard).toHaveLength(refusal ? 2 : 1)
})

test('a turn that nobody takes ends by itself, and begins again with a late clap', async () => {
  const { env, given } = makeTestEnv()
  await render(<ClapGame {...given} config={config} />)
  await press('yol-clap-listen')
  await pass(DEMO_MS + 50)
  expect(game.element().getAttribute('data-stage')).toBe('yours')
  await pass(8000)
  expect(game.element().getAttribute('data-stage')).toBe('idle')
  expect(env.onNo).not.toHaveBeenCalled()
  await clap(0, 500, 750)
  await pass(500)
  expect(env.onOk).toHaveBeenCalledOnce()
})

test('a rhythm that Zunu has read over is still to be heard', async () => {
  const { env, given } = makeTestEnv()
  await render(<ClapGame {...given} config={config} />)
  await press('yol-clap-listen')
  env.audio.play.mock.lastCall?.[2]?.onEnd?.(false)
  await pass(500)
  expect(game.element().getAttribute('data-stage')).toBe('idle')
})

test('a permission given after the game has gone opens nothing', async () => {
  const stop = vi.fn()
  let allow = (_stream: MediaStream) => {}
  vi.spyOn(navigator.mediaDevices, 'getUserMedia').mockReturnValue(
    new Promise((resolve) => {
      allow = resolve
    }),
  )
  const { given } = makeTestEnv()
  const screen = await render(<ClapGame {...given} config={config} />)
  await press('yol-clap-mic')
  await expect.element(game).toHaveAttribute('data-mic', 'asking')
  await screen.unmount()
  allow({ getTracks: () => [{ stop }] } as unknown as MediaStream)
  await pass(50)
  expect(stop).toHaveBeenCalled()
})
