import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { laterWhenSeen } from './seen'

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

function look(isHidden: boolean) {
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(isHidden)
  document.dispatchEvent(new Event('visibilitychange'))
}

test('what is due while the page is hidden waits until it is seen again, and happens once', () => {
  const action = vi.fn()
  const dropped = vi.fn()
  laterWhenSeen(action, 100)
  const giveUp = laterWhenSeen(dropped, 100)
  look(true)
  vi.advanceTimersByTime(5000)
  expect(action).not.toHaveBeenCalled()
  giveUp()
  look(false)
  look(true)
  look(false)
  expect(action).toHaveBeenCalledOnce()
  expect(dropped).not.toHaveBeenCalled()
})
