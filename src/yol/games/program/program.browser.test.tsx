import type { ProgramLevel } from '@tuvo/lessons'
import { beforeAll, expect, onTestFinished, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { KEPT, keep } from '../../../drawer'
import { initI18n } from '../../../i18n'
import { appendYolTune } from '../../tunes/tunes'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import ProgramGame from './ProgramGame'

const status = page.getByTestId('yol-program-status')

beforeAll(() => initI18n('tr'))
runOnFastTime()

async function showGame(...levels: ProgramLevel[]) {
  await page.viewport(1200, 800)
  const { env, given } = makeTestEnv('ravelo')
  await render(<ProgramGame {...given} config={{ kind: 'program', levels }} />)
  return env
}
const add = (id: string) => press(`yol-program-pick-starter-${id}`)
async function set(row: number, speed: string, loud: string) {
  await press(`yol-program-speed-${row}-${speed}`)
  await press(`yol-program-loud-${row}-${loud}`)
}
async function hear(row: number) {
  await press(`yol-program-play-${row}`)
  await pass(7000)
}

test('a concert is won when every piece was heard as it is set', async () => {
  const env = await showGame({ count: 2, endLoud: true }, { count: 2 })
  await add('walk')
  await hear(0)
  await expect.element(status).toHaveTextContent('2 parça seç. Kalan: 1')
  expect(env.audio.play).not.toHaveBeenCalled()
  await add('wave')
  await set(0, 'mid', 'soft')
  await set(1, 'fast', 'soft')
  await hear(0)
  await hear(1)
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith('Son parça gür olsun.')
  await expect.element(status).toHaveTextContent(/^Son parça gür olsun\.$/)

  await press('yol-program-loud-1-loud')
  await expect.element(page.getByTestId('yol-program-row-1')).toHaveAttribute('data-heard', 'false')
  await hear(1)
  await expect.element(page.getByTestId('yol-program')).toHaveAttribute('data-level', '1')
  await expect.element(status).toHaveTextContent('2 parça seç. Kalan: 2')
})

test("a piece that is changed while it sounds doesn't count as heard", async () => {
  const env = await showGame({ count: 2, startQuiet: true })
  await add('walk')
  await add('wave')
  await set(0, 'fast', 'soft')
  await set(1, 'fast', 'soft')
  await hear(0)
  await press('yol-program-play-1')
  await press('yol-program-speed-1-slow')
  await pass(7000)
  await expect.element(page.getByTestId('yol-program-row-1')).toHaveAttribute('data-heard', 'false')
  expect(env.onOk).not.toHaveBeenCalled()
  await press('yol-program-speed-1-fast')
  expect(env.onOk).toHaveBeenCalledOnce()
})

test('on a phone the row opens that still has to be changed', async () => {
  await showGame({ count: 2, endLoud: true })
  await page.viewport(390, 844)
  const isOpen = (row: number) =>
    page.getByTestId(`yol-program-open-${row}`).element().getAttribute('aria-expanded')
  for (const [row, id] of ['walk', 'wave'].entries()) {
    await add(id)
    await set(row, 'mid', 'soft')
  }
  await hear(1)
  expect([isOpen(0), isOpen(1)]).toEqual(['true', 'false'])
  await hear(0)
  expect([isOpen(0), isOpen(1)]).toEqual(['false', 'true'])
})

/**
 * Taps the place where something lies, again and again, even if something else lies there by then.
 */
function tap(testId: string) {
  const at = { bubbles: true, clientX: 50, clientY: 50, detail: 1 }
  const button = page.getByTestId(testId).element()
  button.dispatchEvent(new PointerEvent('pointerdown', at))
  button.dispatchEvent(new MouseEvent('click', at))
}

test('a double tap takes one piece, and one away, though the next moves up', async () => {
  await showGame({ count: 3 })
  const entries = () =>
    page.getByTestId('yol-program-poster').element().getAttribute('data-entries')
  tap('yol-program-pick-starter-walk')
  await pass(100)
  tap('yol-program-pick-starter-wave')
  await pass(500)
  expect(entries()).toBe('starter-walk:-:-')
  await add('wave')
  tap('yol-program-remove-0')
  await pass(100)
  tap('yol-program-remove-0')
  await pass(100)
  expect(entries()).toBe('starter-wave:-:-')
})

test('pieces change places, and the poster with them', async () => {
  await showGame({ count: 3 })
  await add('walk')
  await add('wave')
  await set(1, 'slow', 'loud')
  await press('yol-program-up-1')
  const poster = page.getByTestId('yol-program-poster')
  await expect
    .element(poster)
    .toHaveAttribute('data-entries', 'starter-wave:slow:loud,starter-walk:-:-')
  await press('yol-program-remove-0')
  await expect.element(poster).toHaveAttribute('data-entries', 'starter-walk:-:-')
})

test('a ticket bears the whole name of an own piece, and its colours', async () => {
  appendYolTune({ week: 8, at: 'now', notes: [1, 3, 5, 1] })
  onTestFinished(() => void keep(KEPT.tunes, []))
  await showGame({ count: 2 })
  await press('yol-program-pick-tune-now')
  const ticket = page.getByTestId('yol-program-ticket-0').element()
  const words = [...ticket.querySelectorAll('text')].map(({ textContent }) => textContent)
  expect(words.slice(0, 3)).toEqual(['1', '8. hafta', 'bestem'])
  expect(ticket.querySelectorAll('rect')).toHaveLength(4)
})
