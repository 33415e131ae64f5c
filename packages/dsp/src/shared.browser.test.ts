import { afterEach, expect, it, vi } from 'vitest'
import { connectNarrationElement, ensureAudioRunning, getAudioGraph } from './shared'

afterEach(() => {
  vi.unstubAllGlobals()
})

/** A platform that never lets the sound start. */
class LockedContext extends AudioContext {
  override get state(): AudioContextState {
    return 'suspended'
  }
  override resume() {
    return new Promise<void>(() => {})
  }
}

it('opens one graph as soon as the platform gives a context', async () => {
  vi.stubGlobal('AudioContext', undefined)
  expect(getAudioGraph()).toBeNull()
  expect(await ensureAudioRunning()).toBe(false)

  const refuse = vi.fn(function Refused() {
    throw new DOMException('no more contexts')
  })
  vi.stubGlobal('AudioContext', refuse)
  expect(getAudioGraph()).toBeNull()
  expect(refuse).toHaveBeenCalledOnce()

  vi.stubGlobal('AudioContext', LockedContext)
  const graph = getAudioGraph()!
  expect(graph.getMasterGain()).toBe(0.25)
  expect(getAudioGraph()).toBe(graph)
  const startedAt = performance.now()
  expect(await ensureAudioRunning()).toBe(false)
  expect(performance.now() - startedAt).toBeLessThan(1200)

  const element = new Audio()
  expect(connectNarrationElement(graph, element)).toBe(true)
  expect(connectNarrationElement(graph, element)).toBe(true)
})
