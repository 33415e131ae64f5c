import { encodeWav, ensureAudioRunning, getAudioGraph } from '@tuvo/dsp'
import { expect, it, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { getNarrationElement, primeNarration, silenceNarration } from './narration'
import { useGameAudio } from './useGameAudio'
import { useStepAudio } from './useStepAudio'

function narration(seconds: number): string {
  const samples = new Float32Array(seconds * 44_100)
  return URL.createObjectURL(new Blob([encodeWav(samples, samples)], { type: 'audio/wav' }))
}

function follow(url: string | null, autoPlay: boolean) {
  return renderHook((props) => useStepAudio(props?.url ?? null, props?.autoPlay ?? false), {
    initialProps: { url, autoPlay },
  })
}

it('reads a file by itself and counts it as heard at its end', async () => {
  await primeNarration()
  const { result } = await follow(narration(0.5), true)
  expect(result.current).toMatchObject({ status: 'checking', narrating: true, heard: false })
  await expect.poll(() => result.current).toMatchObject({ status: 'ready', playing: true })
  await expect.poll(() => result.current.playing).toBe(false)
  expect(result.current).toMatchObject({ narrating: false, heard: true })
})

it('reads nothing by itself before the child is back from another app', async () => {
  await primeNarration()
  const isHidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  const { result } = await follow(narration(0.5), true)
  await expect.poll(() => result.current.status).toBe('ready')
  await new Promise((resolve) => setTimeout(resolve, 200))
  expect(result.current).toMatchObject({ playing: false, narrating: true })
  isHidden.mockRestore()
  document.dispatchEvent(new Event('visibilitychange'))
  await expect.poll(() => result.current.heard).toBe(true)
})

it('counts a paused file as heard only after it was played to its end', async () => {
  const { result } = await follow(narration(0.6), false)
  await expect
    .poll(() => result.current)
    .toMatchObject({ status: 'ready', narrating: false, heard: false })
  result.current.toggle()
  await expect.poll(() => getNarrationElement()?.currentTime).toBeGreaterThan(0.1)
  result.current.toggle()
  await expect.poll(() => result.current.playing).toBe(false)
  expect(result.current.heard).toBe(false)
  result.current.toggle()
  await expect.poll(() => result.current.heard).toBe(true)
})

it('reads from the beginning once a sleeping sound is awake', async () => {
  const { result } = await follow(narration(0.8), false)
  await expect.poll(() => result.current.status).toBe('ready')
  const { ctx } = getAudioGraph()!
  await ctx.suspend()
  const wake = ctx.resume.bind(ctx)
  const resume = vi.spyOn(ctx, 'resume').mockImplementation(async () => {})
  const startedAt = performance.now()
  result.current.toggle()
  await new Promise((resolve) => setTimeout(resolve, 400))
  resume.mockRestore()
  await wake()
  await expect.poll(() => result.current.heard).toBe(true)
  expect(performance.now() - startedAt).toBeGreaterThan(1100)
})

it('counts what was read without a sound as not heard', async () => {
  const { result } = await follow(narration(0.3), false)
  await expect.poll(() => result.current.status).toBe('ready')
  const { ctx } = getAudioGraph()!
  await ctx.suspend()
  const resume = vi.spyOn(ctx, 'resume').mockRejectedValue(new Error('a call'))
  result.current.toggle()
  await expect.poll(() => result.current.playing).toBe(true)
  await expect.poll(() => result.current.playing).toBe(false)
  expect(result.current.heard).toBe(false)
  resume.mockRestore()
})

it('does not read over a tune', async () => {
  await ensureAudioRunning()
  const { result: reader } = await follow(narration(0.3), false)
  await expect.poll(() => reader.current.status).toBe('ready')
  const { result: tune } = await renderHook(() => useGameAudio())
  const onEnd = vi.fn()
  tune.current.play([{ p: 60, at: 0, dur: 5 }], 'edo12', { onEnd })
  reader.current.toggle()
  expect(tune.current.isPlaying()).toBe(false)
  expect(onEnd).toHaveBeenCalledExactlyOnceWith(false)
  await expect.poll(() => reader.current.heard).toBe(true)
})

it('keeps quiet if the child has begun something before the file was there', async () => {
  const { result } = await follow(narration(1), true)
  silenceNarration()
  await expect.poll(() => result.current.status).toBe('ready')
  expect(result.current).toMatchObject({ playing: false, narrating: false })
  result.current.toggle()
  await expect.poll(() => result.current.playing).toBe(true)
})

it('does not take a quick pause or a change of the file for a missing one', async () => {
  const { result, rerender } = await follow(narration(1), false)
  await expect.poll(() => result.current.status).toBe('ready')
  result.current.toggle()
  result.current.toggle()
  await expect.poll(() => result.current.playing).toBe(false)
  expect(result.current.status).toBe('ready')
  result.current.toggle()
  await rerender({ url: narration(2), autoPlay: false })
  expect(result.current).toMatchObject({ status: 'checking', playing: false })
  await expect.poll(() => result.current.status).toBe('ready')
  await rerender({ url: null, autoPlay: false })
  expect(result.current).toMatchObject({ status: 'none', narrating: false })
  expect(getNarrationElement()?.paused).toBe(true)
})

it('tells that a file is missing', async () => {
  const { result } = await follow('/no-such-narration.mp3', true)
  await expect.poll(() => result.current.status).toBe('missing')
  expect(result.current).toMatchObject({ narrating: false, heard: false })
})
