import type { ApplauseLevel } from '@tuvo/lessons'
import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import ApplauseGame from './ApplauseGame'

const COUNT_MS = 4000
const game = page.getByTestId('yol-applause')
const meter = page.getByTestId('yol-applause-meter')
const pedal = page.getByTestId('yol-applause-pedal')

beforeAll(() => initI18n('tr'))
runOnFastTime()

async function showGame(...levels: ApplauseLevel[]) {
  const { env, given } = makeTestEnv('ravelo')
  const played = levels.map((level) => ({ bpm: 60, ...level }))
  await render(<ApplauseGame {...given} config={{ kind: 'applause', levels: played }} />)
  return env
}

interface Playing {
  /** How late each note is, in turn. */
  late?: number[]
  /** The note before which the pedal goes down. */
  pedalAt?: number
}

/** Plays a pad a beat; 0 is left out. */
async function playRun(pads: number[], { late = [0], pedalAt }: Playing = {}) {
  await press('yol-applause-start')
  await pass(COUNT_MS)
  for (const [index, pad] of pads.entries()) {
    const lateMs = late[index % late.length]
    await pass(lateMs)
    if (index === pedalAt) await press('yol-applause-pedal')
    if (pad) await press(`yol-pad-${pad}`)
    await pass(1000 - lateMs)
  }
  await pass(4000)
}

const tune = [1, 2, 3, 5, 3, 1]

test('a picked piece wins the applause, and the next round asks for a new one', async () => {
  const env = await showGame({ goal: 0.7 }, {})
  await press('yol-applause-pick-starter-walk')
  await playRun([1, 2, 0, 0, 0, 0, 0, 0])
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith(
    'Alkış %25. Bir daha çal, daha çok alkış gelsin.',
  )
  await expect.element(meter).toHaveAttribute('aria-valuenow', '25')

  await playRun([1, 2, 3, 2, 1, 2, 3, 5])
  await pass(2000)
  await expect.element(page.getByTestId('yol-applause-pick-starter-walk')).toBeVisible()
  expect(env.onOk).not.toHaveBeenCalled()
})

test('uneven playing is named when it cost the most', async () => {
  const env = await showGame({ tune, steady: true, goal: 0.95 })
  await playRun(tune, { late: [0, 250] })
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith('Biraz daha sabit çal. Bir daha dene.')
})

test('the pedal makes the end loud', async () => {
  const env = await showGame({ tune, loud: 'end', goal: 0.9 })
  await playRun(tune)
  expect(env.onNo).toHaveBeenCalledExactlyOnceWith('Pedalı doğru yerde tut. Bir daha dene.')
  await playRun(tune, { pedalAt: 4 })
  expect(env.onOk).toHaveBeenCalledOnce()
  const [, , lastLook] = env.audio.preview.mock.lastCall ?? []
  expect(lastLook).toMatchObject({ vel: 120 })
})

test('the pedal holds while it is pressed, and a short press latches it', async () => {
  await showGame({ tune, loud: 'end' })
  const isLoud = (value: boolean) =>
    expect.element(game).toHaveAttribute('data-loud', String(value))
  const finger = async (type: string, afterMs: number) => {
    await pass(afterMs)
    const event = new PointerEvent(`pointer${type}`, { bubbles: true, pointerId: 7, button: 0 })
    Object.defineProperty(event, 'timeStamp', { value: performance.now() })
    pedal.element().dispatchEvent(event)
  }
  await finger('down', 100)
  await isLoud(true)
  await finger('up', 800)
  await isLoud(false)
  await finger('down', 100)
  await isLoud(true)
  await finger('up', 100)
  await isLoud(true)
  // The second half of a double tap doesn't take it back.
  await finger('down', 100)
  await finger('up', 50)
  await isLoud(true)
  await finger('down', 900)
  await finger('cancel', 100)
  await isLoud(false)
})

test('a screen reader latches the pedal, also after a mouse has pressed it', async () => {
  await showGame({ tune, loud: 'end' })
  await pedal.click()
  await pass(1000)
  const isLoud = game.element().getAttribute('data-loud')
  // Firefox tells of a mouse without a pointer.
  for (let press = 0; press < 2; press += 1) {
    pedal.element().dispatchEvent(new MouseEvent('mousedown', { bubbles: true, detail: 1 }))
    pedal.element().dispatchEvent(new PointerEvent('click', { bubbles: true, detail: 1 }))
    await pass(1000)
    const expected = String((isLoud === 'true') === (press === 1))
    await expect.element(game).toHaveAttribute('data-loud', expected)
  }
})
