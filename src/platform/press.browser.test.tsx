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

test('a touch that another app makes presses once', async () => {
  const press = vi.fn()
  await render(<Pad onPress={press} />)
  const touch = { bubbles: true, pointerId: 3, pointerType: '' }
  const pad = page.getByRole('button').element()
  pad.dispatchEvent(new PointerEvent('pointerdown', touch))
  pad.dispatchEvent(new PointerEvent('click', { ...touch, detail: 1 }))
  expect(press).toHaveBeenCalledOnce()
})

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
