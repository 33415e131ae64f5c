import { beforeAll, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import WeatherGame from './WeatherGame'

beforeAll(() => initI18n('tr'))
runOnFastTime()

test.each([
  ['exactly the stones that turn sad', [3, 6], undefined],
  [
    'a stone that sounds the same',
    [3, 5, 6],
    'Bazı bulutlar boşuna açık. Hangisi sesi değiştirmiyor?',
  ],
  ['too few stones', [3], 'Hâlâ neşeli duyuluyor. Başka bir bulut aç.'],
])('clouds over %s', async (_, clouds, refusal) => {
  const { env, given, heard } = makeTestEnv('ravelo')
  const levels = [{ tune: [1, 3, 5, 6, 8] }]
  await render(<WeatherGame {...given} config={{ kind: 'weather', levels }} />)
  for (const degree of clouds) await press(`yol-weather-cloud-${degree}`)
  await press('yol-weather-play')
  await pass(4000)
  expect(env.onNo.mock.calls).toEqual(refusal ? [[refusal]] : [])
  expect(env.onOk).toHaveBeenCalledTimes(refusal ? 0 : 1)
  expect(heard[heard.length - 1]).toHaveLength(5)
})
