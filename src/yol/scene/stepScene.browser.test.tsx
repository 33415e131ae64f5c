import { firstPiece, pieceToFile } from '@tuvo/kiremo'
import type { LessonPack, PackStep } from '@tuvo/lessons'
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render, renderHook } from 'vitest-browser-react'
import { initI18n } from '../../i18n'
import { useEditorStore } from '../../store/editor'
import { makeTestEnv } from '../games/testEnv'
import { StepScene } from './StepScene'
import { useVerdict } from './useVerdict'

const pack = {
  level: 'kutu',
  scaleId: 'major',
  cycleId: 'c8',
  tempo: 80,
  title: { tr: 'a', en: 'a' },
  steps: [] as PackStep[],
} as LessonPack
const text = { tr: 'a', en: 'a' }
const verdict = page.getByTestId('yol-verdict')
const pad = (value: number) => page.getByTestId(`yol-pad-${value}`)

/** A device without any sound: every tune ends unheard, at once. */
beforeAll(async () => {
  vi.stubGlobal('AudioContext', undefined)
  await initI18n('tr')
})
beforeEach(() => localStorage.clear())

async function showStep(more: Partial<PackStep>) {
  const { ctl } = makeTestEnv().env
  const step = { kind: 'task', text, ...more } as PackStep
  const scene = { pack, step, ctl, week: 1, index: 0, isDone: false, narrating: false }
  await render(<StepScene {...scene} />)
  return ctl
}

test('a row of stones is done once it was played in order', async () => {
  const ctl = await showStep({ tool: 'pad', target: [1, 3, 5] })
  await pad(1).dblClick()
  for (const value of [5, 3]) await pad(value).click()
  expect(ctl.feedback.mock.calls).toEqual([['good'], ['retry'], ['good']])
  expect(ctl.done).not.toHaveBeenCalled()
  await pad(5).click()
  expect(ctl.done).toHaveBeenCalledOnce()
  await expect.element(verdict).toHaveTextContent('Doğru!')
})

test('two wrong stones make the row shorter, and the next lesson begins there', async () => {
  const ctl = await showStep({ tool: 'pad', target: [1, 3, 5, 1] })
  for (const value of [1, 5, 5]) await pad(value).click()
  expect(ctl.say).toHaveBeenCalledWith('Daha kolay yapalım!', 'happy')
  expect(localStorage.getItem('ravelo.yol.adapt.v1')).toBe('{"v":1,"padTarget":-1}')
  for (const value of [3, 5, 1]) await pad(value).click()
  expect(ctl.done).toHaveBeenCalledOnce()
})

test('a tune that cannot sound does not hold the child up', async () => {
  const ctl = await showStep({ tool: 'listen', play: [1, 3] })
  const play = page.getByTestId('yol-play')
  await play.click()
  await expect.element(page.getByRole('status')).toHaveTextContent('Ses gelmedi. Bir daha dokun.')
  expect(ctl.done).not.toHaveBeenCalled()
  await play.click()
  expect(ctl.done).toHaveBeenCalledOnce()
})

test('neither a piece to write nor an example to hear is a dead end without sound', async () => {
  const ctl = await showStep({ tool: 'grid', check: { minTiles: 1 } })
  const playMine = page.getByRole('button', { name: 'Benimkini çal' })
  await expect.element(playMine).toBeInTheDocument()
  useEditorStore.getState().placeNote(60, 0)
  await playMine.click()
  await expect.element(page.getByRole('status')).toHaveTextContent('Ses gelmedi. Bir daha dokun.')
  expect(ctl.done).not.toHaveBeenCalled()
  await playMine.click()
  expect(ctl.done).toHaveBeenCalledOnce()

  const file = pieceToFile(firstPiece())
  const example = await showStep({ kind: 'example', file, until: 'end' } as Partial<PackStep>)
  const play = page.getByRole('button', { name: 'Çal', exact: true })
  await play.click()
  expect(example.done).not.toHaveBeenCalled()
  await play.click()
  expect(example.done).toHaveBeenCalledOnce()
})

test('a wrong answer can be tried again after the tune', async () => {
  const ctl = await showStep({ tool: 'listen', play: [1, 3], ask: 'updown' })
  const [up, down] = [page.getByTestId('yol-ask-0'), page.getByTestId('yol-ask-1')]
  for (let tries = 0; tries < 2; tries++) await page.getByTestId('yol-play').click()
  await down.click()
  await expect.element(verdict).toHaveTextContent('Tekrar dene')
  await expect.element(up).toBeDisabled()
  await expect.element(up).toBeEnabled()
  await expect.element(verdict).toBeEmptyDOMElement()
  await up.click()
  expect(ctl.done).toHaveBeenCalledOnce()
})

test('a step that is won stays won, whatever its game still says', async () => {
  const { ctl, audio: cues } = makeTestEnv().env
  const { result, act } = await renderHook(() =>
    useVerdict({ ctl, cues, isDone: false, narrating: true, isSounding: () => false }),
  )
  const { showVerdict, finishOk } = result.current
  await act(() => {
    showVerdict('ok', 'Güzel')
    // The praise comes too soon after the last one to be shown again, but the step is done.
    finishOk()
    showVerdict('no', 'Olmadı')
  })
  expect(ctl.done).toHaveBeenCalledOnce()
  expect(ctl.say.mock.calls).toEqual([['Güzel', 'happy']])
  expect(ctl.silenceReader).toHaveBeenCalledOnce()
})
