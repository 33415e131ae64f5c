import { afterEach, beforeEach, expect, it, vi } from 'vitest'

let shared: typeof import('./shared')

beforeEach(async () => {
  vi.resetModules()
  shared = await import('./shared')
})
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

it('opens one graph, and asks again after a refusal', () => {
  const refuse = vi.fn(() => {
    throw new DOMException('no more contexts')
  })
  vi.stubGlobal('AudioContext', refuse)
  expect(shared.getAudioGraph()).toBeNull()
  vi.unstubAllGlobals()
  const graph = shared.getAudioGraph()
  expect(graph?.getMasterGain()).toBe(0.25)
  expect(shared.getAudioGraph()).toBe(graph)
  expect(refuse).toHaveBeenCalledOnce()
})

it('tells within a second that the sound does not start', async () => {
  vi.stubGlobal('AudioContext', LockedContext)
  const startedAt = performance.now()
  expect(await shared.ensureAudioRunning()).toBe(false)
  expect(performance.now() - startedAt).toBeLessThan(1200)
})

it('is silent without a platform', async () => {
  vi.stubGlobal('AudioContext', undefined)
  expect(shared.getAudioGraph()).toBeNull()
  expect(await shared.ensureAudioRunning()).toBe(false)
})

it('routes a media element only once', () => {
  const graph = shared.getAudioGraph()!
  const element = new Audio()
  expect(shared.connectNarrationElement(graph, element)).toBe(true)
  expect(shared.connectNarrationElement(graph, element)).toBe(true)
})
