import type { GameNote } from '@tuvo/lessons'
import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { DOUBLE_TAP_MS } from '../../../platform'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import TranslateGame from './TranslateGame'

const status = page.getByTestId('yol-translate-status')
const note = (index: number) => page.getByTestId(`yol-translate-staff-note-${index}`)
/** The lowest place is that of the home. */
const put = (degree: number) => press(`yol-translate-staff-row-${degree}`)

beforeAll(() => initI18n('tr'))
runOnFastTime()

async function showGame(from: 'stones' | 'staff', ...tunes: GameNote[][]) {
  const { env, given, heard } = makeTestEnv('ravelo')
  const levels = tunes.map((tune) => ({ tune }))
  await render(<TranslateGame {...given} config={{ kind: 'translate', from, levels }} />)
  return { env, heard }
}

test('stones become notes, both writings sound, and the next round begins', async () => {
  const { env, heard } = await showGame('stones', [1, 3], [5])
  await put(2)
  await expect.element(note(0)).toHaveAttribute('data-state', 'no')
  await pass(900)
  await expect.element(note(0)).not.toHaveAttribute('data-step')
  await put(1)
  // The second half of a double tap is no answer to the next stone.
  await put(1)
  await pass(DOUBLE_TAP_MS)
  await put(1)
  expect(env.onNo.mock.calls).toEqual([['Biraz daha aşağı dene.'], ['Biraz daha yukarı dene.']])
  await put(3)
  await put(3)
  // Once for each note, also for the last.
  expect(env.ctl.feedback.mock.calls).toEqual([['good'], ['good']])
  await expect
    .element(status)
    .toHaveTextContent('Şimdi iki yazıyı dinle: önce taşlar, sonra dizek.')
  await pass(1000)
  await expect.element(status).toHaveTextContent('Taşlar çalıyor...')
  await pass(1300)
  await expect.element(status).toHaveTextContent('Dizek çalıyor...')
  await pass(1000)
  await expect.element(status).toHaveTextContent('Aynı müzik! Sıradaki tura geç.')
  expect(heard).toEqual([
    [60, 64],
    [60, 64],
  ])
  await pass(2000)
  await expect.element(status).toHaveTextContent('Taşları dizeğe çevir. Notanın yerine dokun.')
  expect(env.onOk).not.toHaveBeenCalled()
})

test('notes become stones; a long one is marked before it is answered', async () => {
  const { env } = await showGame('staff', [{ d: 3, len: 2 }, 8])
  await press('yol-pad-1')
  await press('yol-pad-5')
  await press('yol-pad-3')
  await page.getByTestId('yol-translate-long').dblClick()
  await press('yol-pad-3')
  await press('yol-pad-3')
  await pass(DOUBLE_TAP_MS)
  await press('yol-pad-1')
  expect(env.onNo.mock.calls).toEqual([
    ['Daha yüksek bir renk dene.'],
    ['Daha alçak bir renk dene.'],
    ['Uzun mu, daha uzun mu? Notanın içine bak.'],
    ['Daha yüksek bir renk dene.'],
  ])
  await press('yol-pad-8')
  await pass(6000)
  expect(env.onOk).toHaveBeenCalledOnce()
  expect(env.audio.preview).toHaveBeenCalledTimes(7)
})
