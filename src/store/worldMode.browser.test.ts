import { beforeEach, describe, expect, it } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { classifyFrames, frameStats } from './frameProbe'

/** The stamps of an intro of 640 ms with a frame every so many milliseconds. */
function introWith(frameMs: number): number[] {
  return Array.from({ length: Math.ceil(640 / frameMs) + 1 }, (_, index) => index * frameMs)
}

let reloads = 0

/** The module as after a reload of the page. */
function reload(): Promise<typeof import('./worldMode')> {
  reloads += 1
  return import(/* @vite-ignore */ `./worldMode.ts?reload=${reloads}`)
}

beforeEach(() => localStorage.clear())

it.each([
  ['60 a second', introWith(16.7), 'ok'],
  ['30 a second', introWith(1000 / 30), 'slow'],
  ['20 a second', introWith(50), 'slow'],
  ['a short look', [0, 16, 32, 48], 'unknown'],
  ['gaps of exactly 34 ms among short ones', [...introWith(16), 674, 708], 'ok'],
])('judges frames: %s', (_, stamps, verdict) => {
  expect(classifyFrames(frameStats(stamps))).toBe(verdict)
})

describe('the tilted worlds', () => {
  it('go flat at once on a slow device, and for good after two slow starts', async () => {
    const first = await reload()
    expect(first.beginFrameProbe()).toBe(true)
    expect(first.beginFrameProbe()).toBe(false)
    expect(first.finishFrameProbe(frameStats(introWith(50)))).toBe('slow')
    expect((await renderHook(first.useWorldMode)).result.current).toMatchObject({ mode: 'flat' })

    const second = await reload()
    expect((await renderHook(second.useWorldMode)).result.current).toMatchObject({ mode: 'world' })
    expect(second.beginFrameProbe()).toBe(true)
    second.finishFrameProbe(frameStats(introWith(50)))

    const third = await reload()
    expect(third.readSlowStrikes()).toBe(2)
    expect(third.beginFrameProbe()).toBe(false)
    expect((await renderHook(third.useWorldMode)).result.current).toMatchObject({ mode: 'flat' })
    third.setWorldPref(true)
    expect(third.readSlowStrikes()).toBe(0)
  })

  it('let another scene try when a probe was cancelled or could not be trusted', async () => {
    const { beginFrameProbe, cancelFrameProbe, finishFrameProbe } = await reload()
    beginFrameProbe()
    cancelFrameProbe()
    expect(beginFrameProbe()).toBe(true)
    expect(finishFrameProbe()).toBe('unknown')
    expect(beginFrameProbe()).toBe(true)
    expect(finishFrameProbe(frameStats(introWith(16)))).toBe('ok')
    expect(beginFrameProbe()).toBe(false)
  })

  it('never change the look of a game under way', async () => {
    const { setWorldPref, useWorldMode } = await reload()
    const { result, act } = await renderHook(useWorldMode)
    await act(() => setWorldPref(false))
    expect(result.current).toMatchObject({ mode: 'world', liveMode: 'flat', pref: 'off' })
  })

  it.each([
    [{ supports3d: false }, 'flat'],
    [{ reducedMotion: true }, 'flat'],
    [{ slow: true }, 'world'],
    [{ pref: 'auto', slow: true }, 'flat'],
  ] as const)('are chosen by wish and device: %o', async (change, expected) => {
    const { chooseWorldMode } = await reload()
    const wished = { supports3d: true, reducedMotion: false, pref: 'on', slow: false } as const
    expect(chooseWorldMode({ ...wished, ...change })).toBe(expected)
  })
})
