/*
 * Checks, with fake timers, that asking again lets a slow answer through and that the network's
 * return asks at once.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { useAskAgain } from './useAskAgain'
import { useLatestAnswer } from './useLatestAnswer'

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

it.each([1, 12])('hears a server out that takes %i s to answer', async (seconds) => {
  const taken: string[] = []
  const answer = () =>
    new Promise<string>((resolve) => setTimeout(() => resolve('all'), seconds * 1000))
  const { result } = await renderHook(useLatestAnswer)
  const latest = result.current
  // Goes through `useLatestAnswer`, so a second question asked too early would make the first
  // answer worthless.
  const ask = vi.fn(() => latest(answer(), (found) => taken.push(found)))
  const { unmount } = await renderHook(() => useAskAgain(true, ask))
  // The first question goes out at 5 s, so the slower answer comes at 17 s.
  await vi.advanceTimersByTimeAsync(18_000)
  expect(taken).toContain('all')

  // A question from before a gap in the network may never be answered, so it is asked again.
  const before = ask.mock.calls.length
  window.dispatchEvent(new Event('online'))
  expect(ask).toHaveBeenCalledTimes(before + 1)
  await unmount()
})
