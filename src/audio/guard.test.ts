import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { guardPlay, type PlayGuardHandle, type playGuardEnv } from './guard'

let hide = () => {}
const env: typeof playGuardEnv = {
  now: () => performance.now(),
  setTimer: (action, milliseconds) => setTimeout(action, milliseconds) as unknown as number,
  clearTimer: (timer) => clearTimeout(timer),
  onHidden(callback) {
    hide = callback
    return () => {
      hide = () => {}
    }
  },
}

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

type Happening = (guard: PlayGuardHandle) => void

it.each<[what: string, atMs: number, happening: Happening, heard: boolean[], halts: number]>([
  ['the player ends', 500, (guard) => guard.end(), [true], 0],
  ['the player fails', 500, (guard) => guard.fail(), [false], 0],
  ['the play is replaced', 500, (guard) => guard.cancel(), [], 0],
  ['the page is hidden', 1000, () => hide(), [false], 1],
  ['nothing happens in time', 3500, () => {}, [true], 1],
])('reports once when %s', (_, atMs, happening, heard, halts) => {
  const report = vi.fn()
  const halt = vi.fn()
  const guard = guardPlay(2, report, { env, halt })
  vi.advanceTimersByTime(atMs - 1)
  expect(report).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1)
  happening(guard)
  expect(report.mock.calls.flat()).toEqual(heard)
  guard.end()
  guard.fail()
  hide()
  vi.advanceTimersByTime(10_000)
  expect(report.mock.calls.flat()).toEqual(heard)
  expect(halt).toHaveBeenCalledTimes(halts)
})

it('counts nothing as heard while there is no sound', () => {
  const report = vi.fn()
  guardPlay(2, report, { env, audible: () => false }).end()
  guardPlay(2, report, { env, audible: () => false })
  vi.advanceTimersByTime(3500)
  expect(report.mock.calls.flat()).toEqual([false, false])
})
