import { ensureAudioRunning, getAudioGraph } from '@tuvo/dsp'
import { expect, test } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { useHearing } from './useHearing'

test('a tune that was cut short is no silent device, however often that happens', async () => {
  await ensureAudioRunning()
  const { result, act } = await renderHook(() => useHearing())
  const end = async (wasHeard: boolean) => {
    let counts = false
    await act(() => {
      counts = result.current.counts(wasHeard)
    })
    return [counts, result.current.note]
  }
  expect(await end(false)).toEqual([false, undefined])
  expect(await end(false)).toEqual([false, undefined])
  expect(await end(true)).toEqual([true, undefined])

  await getAudioGraph()?.ctx.close()
  expect(await end(false)).toEqual([false, 'retry'])
  expect(await end(false)).toEqual([true, 'skipped'])
})
