import { expect, test } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { takePack, useWeekPack } from './useWeekPack'

test('a pack that was lost on its way is asked for again when its week opens', async () => {
  await takePack(1, Promise.reject(new Error('offline')))
  const { result } = await renderHook(() => useWeekPack(1))
  await expect.poll(() => result.current).toMatchObject({ ok: true, pack: { week: 1 } })
})
