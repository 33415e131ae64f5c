import { ensureAudioRunning, getAudioGraph } from '@tuvo/dsp'
import { expect, test } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { useGameAudio } from '../../../audio'
import { useEditorStore } from '../../../store/editor'
import { useEditorSound } from './useEditorSound'

const SILENCE = 1e-3

const { setVolume } = useEditorStore.getState()
const graph = getAudioGraph()!
const meter = graph.ctx.createAnalyser()
graph.ceiling.connect(meter)

/** The loudest that comes out within a moment. */
async function loudness(): Promise<number> {
  const samples = new Float32Array(meter.fftSize)
  let loudest = 0
  for (let look = 0; look < 10; look++) {
    await new Promise((resolve) => setTimeout(resolve, 20))
    meter.getFloatTimeDomainData(samples)
    loudest = Math.max(loudest, ...samples.map(Math.abs))
  }
  return loudest
}

test('a muted board is silent from its first touch on, and nothing else is', async () => {
  await ensureAudioRunning()
  const { result: game } = await renderHook(() => useGameAudio())
  const soundOfGame = async () => {
    const release = game.current.hold(64, 'edo12')
    const loudest = await loudness()
    release()
    await loudness()
    return loudest
  }
  await soundOfGame()
  setVolume(0)
  const board = await renderHook(() => useEditorSound())
  board.result.current.padDown(60)
  expect(await loudness()).toBeLessThan(SILENCE)
  expect(await soundOfGame()).toBeGreaterThan(0.01)
  await board.unmount()
  // Its last note still rings out: nobody may hear that either.
  expect(await loudness()).toBeLessThan(SILENCE)
})

test('the board has its volume from its first touch on, and follows its slider', async () => {
  await ensureAudioRunning()
  setVolume(0.05)
  const { result } = await renderHook(() => useEditorSound())
  result.current.padDown(60)
  const quiet = await loudness()
  setVolume(0.5)
  const loud = await loudness()
  expect(quiet).toBeGreaterThan(0)
  expect(loud).toBeGreaterThan(4 * quiet)
  setVolume(0)
  await loudness()
  expect(await loudness()).toBeLessThan(SILENCE)
  setVolume(0.5)
  expect(await loudness()).toBeGreaterThan(4 * quiet)
})
