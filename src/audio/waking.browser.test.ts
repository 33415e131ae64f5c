import { ensureAudioRunning, getAudioGraph } from '@tuvo/dsp'
import { createPiece } from '@tuvo/kiremo'
import { beforeEach, expect, it } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { useGameAudio } from './useGameAudio'

const ASLEEP_MS = 200
const WAKING_MS = 400
const BEAT_SEC = 0.2

/** A device that wakes up: its sound says "running", and its clock moves only after a while. */
async function wakeUp(ctx: AudioContext): Promise<() => number> {
  const clock = Object.getOwnPropertyDescriptor(BaseAudioContext.prototype, 'currentTime')!.get!
  const asleepAt = ctx.currentTime
  const lostSec = (ASLEEP_MS + WAKING_MS) / 1000
  const currentTime = () => Math.max(asleepAt, clock.call(ctx) - lostSec)
  Object.defineProperty(ctx, 'currentTime', { configurable: true, get: currentTime })
  await new Promise((resolve) => setTimeout(resolve, ASLEEP_MS))
  return currentTime
}

const { ctx } = getAudioGraph()!
beforeEach(async () => {
  Reflect.deleteProperty(ctx, 'currentTime')
  await ensureAudioRunning()
})

it('judges a tune by the moment at which it is heard, however late the sound wakes up', async () => {
  const { result } = await renderHook(() => useGameAudio())
  const now = await wakeUp(ctx)
  const lights: number[] = []
  const sounds = [0, 1, 2].map((beat) => ({ at: beat * BEAT_SEC, dur: 0.1, drum: 'clap' }) as const)
  const calledAt = performance.now()
  let zeroMs = 0
  await new Promise((resolve) =>
    result.current.play(sounds, 'edo12', {
      onBegin: (heardMs) => {
        zeroMs = heardMs
      },
      onStep: () => lights.push(now()),
      onEnd: resolve,
    }),
  )
  expect(zeroMs - calledAt).toBeGreaterThan(WAKING_MS - 50)
  expect(lights).toHaveLength(sounds.length)
  expect(lights[1] - lights[0]).toBeCloseTo(BEAT_SEC, 1)
})

it('begins the steps of a loop and of a piece with their sounds', async () => {
  const { result } = await renderHook(() => useGameAudio())
  for (const play of [
    (onStep: () => void) =>
      result.current.loop('edo12', {
        steps: 4,
        stepSec: () => BEAT_SEC,
        soundsAt: () => [],
        onStep,
      }),
    (onEnd: () => void) =>
      result.current.playPieceOnce(createPiece({ time: { cycleSteps: 1, grouping: [1] } }), onEnd),
  ]) {
    await wakeUp(ctx)
    const calledAt = performance.now()
    await new Promise<void>(play)
    expect(performance.now() - calledAt).toBeGreaterThan(WAKING_MS - 50)
    result.current.stop()
    Reflect.deleteProperty(ctx, 'currentTime')
  }
})
