/*
 * Checks that a floating message empties its line when its time is up, and that a later message
 * with the same content shows again.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../i18n'
import { MessageLine } from './MessageLine'

beforeAll(() => initI18n('tr'))

test('a message that lies over a list goes by itself, and comes again', async () => {
  // Builds a new object on each call. `MessageLine` compares by identity, so the same object would
  // stay hidden.
  const say = () => ({ key: 'cloud.teacher.skippedCodes', kind: 'ok' }) as const
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const { rerender } = await render(<MessageLine message={say()} isAfloat />)
  const line = page.getByRole('status').element()
  expect(line.textContent).not.toBe('')
  vi.advanceTimersByTime(8000)
  vi.useRealTimers()
  await expect.poll(() => line.textContent).toBe('')
  await rerender(<MessageLine message={say()} isAfloat />)
  expect(line.textContent).not.toBe('')
})
