import { expect, it, vi } from 'vitest'
import { render, renderHook } from 'vitest-browser-react'
import { useLatePart } from './latePart'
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
  await act(() => vi.advanceTimersByTime(600))
  expect(remove).not.toHaveBeenCalled()
  await tap('b')
  expect(remove).toHaveBeenCalledTimes(1)
  vi.useRealTimers()
})

it('a double click, a third quick one and a key held down are no second tap', async () => {
  vi.useFakeTimers()
  const { result, act } = await renderHook(useTwoTap)
  const remove = vi.fn()
  for (let click = 0; click < 4; click++) {
    await act(() => result.current.tap('a', true, remove))
    await act(() => vi.advanceTimersByTime(200))
  }
  expect(remove).not.toHaveBeenCalled()
  expect(result.current.armed).toBe('a')
  await act(() => vi.advanceTimersByTime(400))
  await act(() => result.current.tap('a', true, remove))
  expect(remove).toHaveBeenCalledTimes(1)
  vi.useRealTimers()
})

it('a part whose code cannot be loaded is told, and loaded at the next showing', async () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue()
  const load = vi
    .fn()
    .mockRejectedValueOnce(new Error('offline'))
    .mockResolvedValue({ default: Pad })
  const part = { load }
  const shown = async () => (await renderHook(() => useLatePart(part))).result
  const first = await shown()
  await expect.poll(() => first.current).toEqual({ Part: undefined, hasFailed: true })
  const second = await shown()
  await expect.poll(() => second.current).toEqual({ Part: Pad, hasFailed: false })
  expect((await shown()).current.Part).toBe(Pad)
  expect(load).toHaveBeenCalledTimes(2)
  warn.mockRestore()
})
