import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import MapGame from './MapGame'

/** Two parts of 8 squares: the music changes at 2 and at 4 seconds. */
const level = {
  sections: [
    { id: 'a', notes: [1, 1, 3, 3, 5, 5, 3, 1] },
    { id: 'b', notes: [5, 5, 5, 5, 3, 3, 3, 3] },
  ],
  form: ['a', 'b', 'a'],
}

beforeAll(() => initI18n('tr'))
runOnFastTime()

async function playPiece(seconds: number[]) {
  await press('yol-map-play')
  for (let second = 0; second < 6; second++) {
    if (seconds.includes(second)) await press('yol-map-pad')
    await pass(1000)
  }
  await pass(2000)
}

test('first the changes are heard, and then the parts get their letters', async () => {
  const { env, given } = makeTestEnv()
  await render(<MapGame {...given} config={{ kind: 'map', levels: [level] }} />)
  await playPiece([2])
  expect(env.onNo).toHaveBeenLastCalledWith('Bir değişikliği kaçırdın. Bir daha dinle.')
  await playPiece([0, 1, 2, 4])
  expect(env.onNo).toHaveBeenLastCalledWith('Fazla dokundun. Yalnız değişince dokun.')
  await playPiece([2, 4])

  for (const letter of 'AAA') await press(`yol-map-letter-${letter}`)
  expect(env.onNo).toHaveBeenLastCalledWith('Farklı müzik, farklı harf olmalı.')
  // Each block keeps its letter until it gets another one.
  await press('yol-map-block-2')
  await press('yol-map-letter-B')
  expect(env.onNo).toHaveBeenLastCalledWith('Aynı müzik, aynı harf olmalı.')
  await press('yol-map-letter-A')
  await press('yol-map-block-1')
  await press('yol-map-letter-B')
  expect(env.onOk).toHaveBeenCalledOnce()
  expect(page.getByTestId('yol-map').element().getAttribute('data-labels')).toBe('A,B,A')
})
