import type { MedleyLevel } from '@tuvo/lessons'
import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import MedleyGame from './MedleyGame'

const status = page.getByTestId('yol-medley-status')
const pick = (id: string) => press(`yol-medley-pick-starter-${id}`)

beforeAll(() => initI18n('tr'))
runOnFastTime()

async function showGame(...levels: MedleyLevel[]) {
  const { env, given, heard } = makeTestEnv('ravelo')
  await render(<MedleyGame {...given} config={{ kind: 'medley', levels }} />)
  return { env, heard }
}

async function play(...pads: number[]) {
  for (const pad of pads) await press(`yol-pad-${pad}`)
}

test('two pieces, a bridge that keeps the rule, and the medley sounds', async () => {
  const { env, heard } = await showGame(
    { pieces: 2, slots: 3, rule: { type: 'count', k: 2 } },
    { pieces: 2, slots: 1, rule: { type: 'home' } },
  )
  await pick('wave')
  await pick('walk')
  await press('yol-medley-go')
  await play(2, 3, 4, 4)
  const tooMany = 'Çok taş koydun. Birini sil.'
  expect(env.onNo.mock.calls).toEqual([[tooMany], [tooMany]])
  expect(env.ctl.feedback).toHaveBeenCalledExactlyOnceWith('good')
  await press('yol-medley-bridge-1-undo')
  await expect.element(status).toHaveTextContent('Köprüler hazır. Potpuriyi çal!')
  await press('yol-medley-play')
  await pass(7300)
  expect(heard).toHaveLength(1)
  expect(heard[0].slice(6, 12)).toEqual([64, 64, 62, 64, 60, 62])
  await pass(1800)
  await expect.element(status).toHaveTextContent('2 parça seç. Sırasına dokun.')
  expect(env.onOk).not.toHaveBeenCalled()
})

test('three pieces get two bridges, one after the other', async () => {
  const { env } = await showGame({ pieces: 3, slots: 2, rule: { type: 'home' } })
  await pick('walk')
  await pick('rise')
  await pick('wave')
  await pick('home')
  await expect.element(page.getByTestId('yol-medley-go')).toHaveTextContent('(3/3)')
  await press('yol-medley-go')
  await play(3, 3)
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith('Köprüde ev sesi yok. 1 koy.')
  await press('yol-medley-bridge-1-undo')
  await play(8, 1)
  await expect.element(page.getByTestId('yol-medley-bridge-2')).toHaveAttribute('data-state', 'ok')
  await press('yol-medley-play')
  await pass(12_000)
  expect(env.onOk).toHaveBeenCalledOnce()
})

test('pieces that no bridge can join are refused in that order only', async () => {
  const { env } = await showGame({ pieces: 2, slots: 1, rule: { type: 'steps', max: 1 } })
  await pick('walk')
  await pick('rise')
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith('Bu iki parça çok uzak. Başka sıra dene.')
  await expect.element(page.getByTestId('yol-medley-go')).toHaveAttribute('aria-disabled', 'true')
  await pick('walk')
  await pick('wave')
  await press('yol-medley-go')
  await play(6)
  expect(env.onNo).toHaveBeenLastCalledWith('Atlama büyük. Daha küçük adım at.')
})
