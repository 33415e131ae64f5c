import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { touchMs, usePress } from './press'

const BUSY_MS = 120

function Pad({ onPress }: { onPress: () => void }) {
  return (
    <button type="button" {...usePress(onPress)}>
      Pad
    </button>
  )
}

test('a touch counts from when the finger came down, however late a busy page answers', async () => {
  const lateMs = vi.fn(() => performance.now() - touchMs())
  await render(<Pad onPress={lateMs} />)
  const pad = page.getByRole('button')
  pad.element().addEventListener('pointerdown', () => {
    const end = performance.now() + BUSY_MS
    while (performance.now() < end);
  })
  await pad.click()
  expect(lateMs).toHaveBeenCalledOnce()
  expect(lateMs.mock.results[0].value).toBeGreaterThanOrEqual(BUSY_MS)
  expect(lateMs()).toBeLessThan(BUSY_MS / 2)
})
