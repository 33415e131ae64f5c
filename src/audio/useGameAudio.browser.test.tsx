import { getAudioGraph, Synth } from '@tuvo/dsp'
import { createPiece, placeNote, type SectionLetter } from '@tuvo/kiremo'
import { beforeEach, expect, it, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { SoundPlayer } from './player'
import { onAudioRunning } from './unlock'
import { useGameAudio } from './useGameAudio'

const graph = getAudioGraph()!
const meter = graph.ctx.createAnalyser()
graph.master.connect(meter)

/** Whether anything sounds at this moment, before the volume. */
function isSounding(): boolean {
  const samples = new Float32Array(meter.fftSize)
  meter.getFloatTimeDomainData(samples)
  return samples.some((sample) => Math.abs(sample) > 1e-4)
}

function wait(milliseconds: number) {
  return new Promise((resolve) => setTimeout(resolve, milliseconds))
}

/** A melody of ten notes in 0.8 seconds. */
const melody = Array.from({ length: 10 }, (_, index) => ({
  p: 60 + index,
  offsetSec: index * 0.08,
  durationSec: 0.08,
}))

function hidePage() {
  vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden')
  document.dispatchEvent(new Event('visibilitychange'))
  vi.restoreAllMocks()
}

beforeEach(async () => {
  await graph.ctx.resume()
})

it('plays a list in order and reports once that it was heard', async () => {
  const { result } = await renderHook(() => useGameAudio())
  const steps: number[] = []
  const startedAt = performance.now()
  const heard = await new Promise((resolve) =>
    result.current.playPitches(melody, 'edo12', {
      onStep: (index) => steps.push(index),
      onEnd: resolve,
    }),
  )
  expect(heard).toBe(true)
  expect(steps).toEqual(melody.map((_, index) => index))
  expect(performance.now() - startedAt).toBeGreaterThan(860)
})

it.each([
  ['Stop', ({ stop }: { stop(): void }) => stop(), []],
  ['a hidden page', hidePage, [false]],
])('falls silent within 0.2 s after %s', async (_, end, reports) => {
  const { result } = await renderHook(() => useGameAudio())
  const onStep = vi.fn()
  const onEnd = vi.fn()
  result.current.playPitches(melody, 'edo12', { onStep, onEnd })
  await wait(250)
  expect(isSounding()).toBe(true)
  end(result.current)
  const stepsSoFar = onStep.mock.calls.length
  await wait(300)
  expect(isSounding()).toBe(false)
  await wait(400)
  expect(onStep).toHaveBeenCalledTimes(stepsSoFar)
  expect(onEnd.mock.calls.flat()).toEqual(reports)
})

it('replaces a play without its report, and leaves taps and other screens alone', async () => {
  const first = await renderHook(() => useGameAudio())
  const second = await renderHook(() => useGameAudio())
  const replaced = vi.fn()
  first.result.current.playPitches(melody, 'edo12', { onEnd: replaced })
  const other = new Promise((resolve) =>
    second.result.current.playPitches(melody, 'edo12', { onEnd: resolve }),
  )
  await wait(100)
  const heard = new Promise((resolve) =>
    first.result.current.playPitches([], 'edo12', { onEnd: resolve }),
  )
  expect(await heard).toBe(true)
  expect(await other).toBe(true)
  expect(replaced).not.toHaveBeenCalled()

  await wait(250)
  expect(isSounding()).toBe(false)
  first.result.current.preview(60, 'edo12')
  first.result.current.stop()
  await wait(200)
  expect(isSounding()).toBe(true)
})

it('waits for a sound that is still locked, but not for ever', async () => {
  const { result } = await renderHook(() => useGameAudio())
  const play = () =>
    new Promise((resolve) =>
      result.current.playPitches(melody, 'edo12', { onStep, onEnd: resolve }),
    )
  const onStep = vi.fn()
  const onRunning = vi.fn()
  await graph.ctx.suspend()
  const resume = vi.spyOn(graph.ctx, 'resume').mockRejectedValue(new Error('locked'))
  onAudioRunning(onRunning)
  expect(await play()).toBe(false)
  expect(onStep).not.toHaveBeenCalled()

  const heard = play()
  await wait(200)
  resume.mockRestore()
  await graph.ctx.resume()
  expect(await heard).toBe(true)
  expect(onStep).toHaveBeenCalledTimes(melody.length)
  expect(onRunning).toHaveBeenCalledOnce()
})

it('hears a touch that wakes the sound, however short it was', async () => {
  const player = new SoundPlayer()
  const { touches } = player.instruments!
  await graph.ctx.suspend()
  player.releaseTouch(touches.triggerPitch(60, 'edo12'))
  // Asking for the instruments is what wakes it.
  expect(player.instruments).not.toBeNull()
  await expect.poll(() => graph.ctx.state).toBe('running')
  await wait(150)
  expect(isSounding()).toBe(true)
  await wait(400)
  expect(isSounding()).toBe(false)
})

it('plays the current section of a piece once', async () => {
  const time = { cycleSteps: 4, grouping: [4] }
  const piece = placeNote(createPiece({ time }), { p: 60, step: 0, len: 4 })
  const { result, unmount } = await renderHook(() => useGameAudio())
  const startedAt = performance.now()
  expect(await new Promise((resolve) => result.current.playPieceOnce(piece, resolve))).toBe(true)
  expect(performance.now() - startedAt).toBeGreaterThan(780)
  expect(performance.now() - startedAt).toBeLessThan(1300)

  const onEnd = vi.fn()
  result.current.playPieceOnce(piece, onEnd)
  await wait(200)
  await unmount()
  await wait(250)
  expect(isSounding()).toBe(false)
  expect(onEnd).not.toHaveBeenCalled()
})

it('plays all sections of a piece in their order', async () => {
  const time = { cycleSteps: 2, grouping: [2] }
  const section = placeNote(createPiece({ time }), { p: 60, step: 0, len: 2 })
  const { A } = section.sections
  const piece = { ...section, sections: { A, B: A }, order: ['A', 'B', 'A'] as SectionLetter[] }
  const { result } = await renderHook(() => useGameAudio())
  const startedAt = performance.now()
  const heard = new Promise((resolve) => result.current.performPiece(piece, { onEnd: resolve }))
  expect(await heard).toBe(true)
  expect(performance.now() - startedAt).toBeGreaterThan(1150)
})

it('performs a piece without the click, and with drums where it shall have a beat', async () => {
  const click = vi.spyOn(Synth.prototype, 'triggerClick')
  const drum = vi.spyOn(Synth.prototype, 'triggerDrum')
  const time = { cycleSteps: 3, grouping: [2, 1] }
  const piece = placeNote(createPiece({ time }), { p: 60, step: 0, len: 2 })
  const { result } = await renderHook(() => useGameAudio())
  const perform = (hasBeat: boolean) =>
    new Promise((resolve) => result.current.performPiece(piece, { hasBeat, onEnd: resolve }))
  await perform(false)
  expect(drum).not.toHaveBeenCalled()
  await perform(true)
  expect(drum.mock.calls.map(([kind]) => kind)).toEqual(['kick', 'shaker'])
  expect(click).not.toHaveBeenCalled()
  vi.restoreAllMocks()
})
