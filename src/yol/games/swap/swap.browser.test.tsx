import '@tuvo/ui/styles.css'
import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { TestRoom } from '../testRoom'
import { pass, press, runOnFastTime } from '../testTime'
import SwapGame from './SwapGame'

const level = {
  melody: [5, 3, 3, 1],
  bass: [
    { d: 1, len: 4 },
    { d: 5, len: 4 },
  ],
}
const COUNT_MS = 4 * 750

beforeAll(() => initI18n('tr'))
runOnFastTime()

async function playPart(notes: [pad: number, ms: number][]) {
  await press('yol-swap-start')
  await pass(COUNT_MS)
  for (const [pad, ms] of notes) {
    await press(`yol-swap-pad-${pad}`)
    await pass(ms)
  }
  await pass(3000)
}

test('the child plays the bass, then the tune, while Zunu plays the other voice', async () => {
  const { env, given, heard } = makeTestEnv()
  await render(<SwapGame {...given} config={{ kind: 'swap', levels: [level] }} />)
  await playPart([[5, 1000]])
  expect(env.onNo).toHaveBeenLastCalledWith('Yalnız blok inince dokun. Bir daha dene.')
  // Four claps, and then only the voice that the child doesn't play.
  expect(heard[0].slice(4)).toEqual([67, 64, 64, 60])

  await playPart([
    [1, 1000],
    [5, 1000],
  ])
  expect(page.getByTestId('yol-swap').element().getAttribute('data-role')).toBe('melody')
  // The bass lies an octave below its stones.
  expect(env.audio.preview).toHaveBeenCalledWith(48, 'edo12', expect.anything())

  await playPart([5, 3, 3, 1].map((pad) => [pad, 500]))
  expect(env.onOk).toHaveBeenCalledOnce()
  expect(heard[heard.length - 1].slice(4)).toEqual([48, 55])
})

test('a long bass is seen to be long', async () => {
  const { given } = makeTestEnv()
  const lengths = [8, 4, 4]
  const bass = lengths.map((len, at) => ({ d: at % 2 ? 5 : 1, len }))
  const melody = lengths.flatMap((len) => Array<number>(len / 2).fill(3))
  await render(
    <TestRoom>
      <SwapGame {...given} config={{ kind: 'swap', levels: [{ melody, bass }] }} />
    </TestRoom>,
  )
  const [long, short, last] = lengths.map((_, at) => {
    const { width, height } = page
      .getByTestId(`yol-swap-stone-${at}`)
      .element()
      .getBoundingClientRect()
    return width * height
  })
  expect(long).toBeGreaterThan(1.5 * short)
  expect(last).toBe(short)
})
