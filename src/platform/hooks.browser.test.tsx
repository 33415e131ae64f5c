import { expect, it, vi } from 'vitest'
import { render, renderHook } from 'vitest-browser-react'
import { usePress } from './press'
import { useTwoTap } from './twoTap'

function Pad({ play }: { play: () => void }) {
  return (
    <button type="button" {...usePress(play)}>
      Do
    </button>
  )
}

it('a pad acts once, at touch-down, and on the keyboard', async () => {
  const played = vi.fn()
  const pad = (await render(<Pad play={played} />)).getByRole('button')
  pad.element().dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
  expect(played).toHaveBeenCalledTimes(1)
  await pad.click()
  expect(played).toHaveBeenCalledTimes(2)
  pad.element().dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 0 }))
  expect(played).toHaveBeenCalledTimes(3)
})

it('a risky action wants a second tap on the same control within three seconds', async () => {
  vi.useFakeTimers()
  const { result, act } = await renderHook(useTwoTap)
  const remove = vi.fn()
  const tap = (id: string) => act(() => result.current.tap(id, true, remove))

  await tap('a')
  await tap('b')
  expect(result.current.armed).toBe('b')
  await act(() => vi.advanceTimersByTime(3000))
  expect(result.current.armed).toBeUndefined()
  await tap('b')
  expect(remove).not.toHaveBeenCalled()
  await tap('b')
  expect(remove).toHaveBeenCalledTimes(1)
  vi.useRealTimers()
})
