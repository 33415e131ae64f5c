import '@tuvo/ui/styles.css'
import type { VisualStep } from '@tuvo/dsp'
import { createPiece } from '@tuvo/kiremo'
import { Activity } from 'react'
import { beforeAll, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { deleteRecord, savePieceRecord } from '../../../db'
import { initI18n } from '../../../i18n'
import { setWorldPref } from '../../../store/worldMode'
import { WonBefore } from '../../kit/GameArea'
import { makeTestEnv } from '../testEnv'
import { pass, press, runOnFastTime } from '../testTime'
import StageGame from './StageGame'

const game = page.getByTestId('yol-stage')
const fact = (name: string) => game.element().getAttribute(`data-${name}`)
const isOpen = () => page.getByTestId('yol-stage-scene').element().getAttribute('data-open')
const pick = (id: string) => press(`yol-stage-pick-${id}`)

async function showGame(count: number) {
  const { env, given, heard } = makeTestEnv('ravelo')
  await render(
    <div style={{ display: 'grid', width: 900, height: 800 }}>
      <StageGame {...given} config={{ kind: 'stage', count, beat: true }} />
    </div>,
  )
  return { env, heard: () => heard.filter((sounds) => sounds.length > 0) }
}

beforeAll(() => initI18n('tr'))
runOnFastTime()

test.each([
  ['as a world', true],
  ['flat', false],
])('the chosen tunes play one after the other on the stage: %s', async (_, isWorld) => {
  setWorldPref(isWorld)
  const { env, heard } = await showGame(2)
  await pick('starter-walk')
  await press('yol-stage-go')
  expect(fact('phase')).toBe('pick')
  await pick('starter-rise')
  await pick('starter-wave')
  await pick('starter-walk')
  await pick('starter-wave')
  expect(fact('programme')).toBe('starter-rise,starter-wave')

  await press('yol-stage-go')
  expect([fact('phase'), isOpen()]).toEqual(['perform', 'false'])
  const status = page.getByTestId('yol-stage-status')
  await expect.element(status).toHaveTextContent('1/2: Yıldız şarkısı')
  await pass(1400)
  expect([heard().length, isOpen()]).toEqual([0, 'true'])
  await expect.poll(() => document.querySelectorAll('[data-world]').length).toBe(Number(isWorld))
  await pass(200)
  expect(heard()[0].slice(0, 8)).toEqual([60, 60, 67, 67, 69, 69, 67, 67])
  await pass(4700)
  expect([heard().length, fact('now')]).toEqual([2, '1'])
  await pass(4000)
  expect([env.onOk.mock.calls.length, isOpen()]).toEqual([0, 'false'])
  await pass(800)
  expect(env.onOk).toHaveBeenCalledOnce()
  expect(fact('phase')).toBe('done')
})

test('no tune begins while the page is hidden, and an interrupted one is heard again', async () => {
  setWorldPref(false)
  const { env, heard } = await showGame(1)
  const look = (isHidden: boolean) => {
    vi.spyOn(document, 'hidden', 'get').mockReturnValue(isHidden)
    document.dispatchEvent(new Event('visibilitychange'))
  }
  await pick('starter-walk')
  await press('yol-stage-go')
  look(true)
  await pass(3000)
  expect(heard()).toHaveLength(0)
  look(false)
  await pass(100)
  expect(heard()).toHaveLength(1)
  look(true)
  await pass(6000)
  look(false)
  await pass(100)
  expect(heard()).toHaveLength(2)
  await pass(6000)
  expect(env.onOk).toHaveBeenCalledOnce()
  vi.restoreAllMocks()
})

test('a saved piece sounds as it was made', async () => {
  setWorldPref(false)
  const empty = createPiece({ level: 'ravelo' })
  const piece = {
    ...empty,
    id: 'own',
    sections: { A: { melody: [{ p: 60, step: 0, len: 2, vel: 90 }], bass: [] } },
  }
  await savePieceRecord(piece)
  const { env } = await showGame(1)
  await vi.waitFor(() => pick('piece-own'))
  await press('yol-stage-go')
  await pass(1600)
  const [played, { onStep, onEnd } = {}] = env.audio.performPiece.mock.lastCall!
  expect(played.id).toBe('own')
  const litStones = () => document.querySelectorAll('.stage-row .is-lit').length
  expect(litStones()).toBe(0)
  for (const [step, lit] of [
    [1, 1],
    [2, 0],
  ]) {
    onStep?.({ section: 'A', step } as VisualStep)
    await expect.poll(litStones).toBe(lit)
  }
  onEnd?.(true)
  await pass(800)
  expect(env.onOk).toHaveBeenCalledOnce()
  await deleteRecord('pieces', 'own')
})

test('whoever comes back to a concert can give it again, and sees what is played', async () => {
  setWorldPref(false)
  const { env, given, heard } = makeTestEnv('ravelo')
  const stage = (mode: 'visible' | 'hidden', isDone: boolean) => (
    <Activity mode={mode}>
      <WonBefore value={isDone}>
        <StageGame {...given} env={{ ...env, isDone }} config={{ kind: 'stage', count: 1 }} />
      </WonBefore>
    </Activity>
  )
  const status = page.getByTestId('yol-stage-status')
  const screen = await render(stage('visible', false))
  await pick('starter-walk')
  for (const concert of [1, 2]) {
    await press('yol-stage-go')
    await pass(1600)
    await expect.element(status).toHaveTextContent('1/1: Yürüyüş')
    await pass(6000)
    expect([env.onOk.mock.calls.length, fact('phase')]).toEqual([concert, 'done'])
    await screen.rerender(stage('hidden', true))
    await screen.rerender(stage('visible', true))
    expect([fact('phase'), isOpen()]).toEqual(['pick', 'true'])
  }
  // The child goes on in the middle of a concert.
  await press('yol-stage-go')
  await pass(2000)
  await screen.rerender(stage('hidden', true))
  await screen.rerender(stage('visible', true))
  await expect.element(status).toHaveTextContent('Programa 1 ezgi seç.')
  expect(heard.filter((sounds) => sounds.length > 0)).toHaveLength(3)
})
