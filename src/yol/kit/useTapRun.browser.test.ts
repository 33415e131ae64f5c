import { ensureAudioRunning } from '@tuvo/dsp'
import { expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { makeTestEnv } from '../games/testEnv'
import { useGamePlayer } from './useGamePlayer'
import { useTapRun } from './useTapRun'

test('a run that Zunu reads over is not judged, and can begin anew', async () => {
  await ensureAudioRunning()
  const { env } = makeTestEnv()
  const onJudge = vi.fn()
  const { result, act } = await renderHook(() =>
    useTapRun(env, {
      player: useGamePlayer(env),
      beatSec: 0.5,
      lengthSec: 2,
      windowMs: 200,
      sounds: () => [],
      worthOf: () => 0,
      onJudge,
    }),
  )
  const end = async (wasHeard: boolean) => {
    await act(() => result.current.start())
    expect(result.current.phase).toBe('count')
    await act(() => env.audio.play.mock.lastCall?.[2]?.onEnd?.(wasHeard))
    return result.current.phase
  }
  expect(await end(false)).toBe('idle')
  expect(onJudge).not.toHaveBeenCalled()
  expect(await end(true)).toBe('result')
  expect(onJudge).toHaveBeenCalledOnce()
})
