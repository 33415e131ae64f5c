/*
 * Checks in a browser that a context which began without an audio output moves to one that appears
 * later, and that others stay untouched. `begin` opens a graph with a given device list and
 * records each sink the code asks for.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { openAudioGraph, resumeAudio } from './shared'

const speakers = { kind: 'audiooutput' } as MediaDeviceInfo
const listed = vi.spyOn(navigator.mediaDevices, 'enumerateDevices')

// Only `setTimeout` is faked: the wait between the two sinks can be skipped, while promises and
// the audio context run as usual.
beforeEach(() => vi.useFakeTimers({ toFake: ['setTimeout'] }))
afterEach(() => vi.useRealTimers())

async function begin(devices: MediaDeviceInfo[]) {
  listed.mockResolvedValue(devices)
  const graph = openAudioGraph()!
  const chosen: unknown[] = []
  const setSinkId = async (sink: unknown) => void chosen.push(sink)
  Object.defineProperty(graph.ctx, 'setSinkId', { value: setSinkId })
  // Forgets earlier calls, so that the wait below sees a look caused by `resume`.
  listed.mockClear()
  await graph.ctx.resume()
  await vi.waitFor(() => expect(listed).toHaveBeenCalled())
  return { graph, chosen }
}

test.each<[string, (graph: Awaited<ReturnType<typeof begin>>['graph']) => void]>([
  ['at the next touch', resumeAudio],
  [
    'as the system tells of them',
    () => navigator.mediaDevices.dispatchEvent(new Event('devicechange')),
  ],
])('what began to sound without headphones finds them %s', async (_, happen) => {
  const { graph, chosen } = await begin([])
  happen(graph)
  await Promise.resolve()
  expect(chosen).toEqual([])
  listed.mockResolvedValue([speakers])
  happen(graph)
  await vi.waitFor(() => expect(chosen).toEqual([{ type: 'none' }]))
  // Longer than the 5500 ms for which the code holds the silent sink.
  await vi.advanceTimersByTimeAsync(6000)
  expect(chosen).toEqual([{ type: 'none' }, ''])
  await graph.ctx.close()
})

test('a sound that has its output is left alone', async () => {
  const { graph, chosen } = await begin([speakers])
  resumeAudio(graph)
  navigator.mediaDevices.dispatchEvent(new Event('devicechange'))
  await vi.advanceTimersByTimeAsync(6000)
  expect(chosen).toEqual([])
  await graph.ctx.close()
})
