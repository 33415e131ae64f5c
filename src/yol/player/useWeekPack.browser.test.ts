import { expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { takePack, useWeekPack } from './useWeekPack'

test('a pack that was lost on its way is asked for again when its week opens', async () => {
  await takePack(1, Promise.reject(new Error('offline')))
  const { result } = await renderHook(() => useWeekPack(1))
  await expect.poll(() => result.current).toMatchObject({ ok: true, pack: { week: 1 } })
})

test('a week that no network brings comes with its return', async () => {
  const fetched = vi.spyOn(window, 'fetch').mockRejectedValue(new TypeError('offline'))
  const { result } = await renderHook(() => useWeekPack(2))
  await expect.poll(() => result.current).toEqual({ ok: false, reason: 'network' })
  fetched.mockRestore()
  window.dispatchEvent(new Event('online'))
  await expect.poll(() => result.current).toMatchObject({ ok: true, pack: { week: 2 } })
})
