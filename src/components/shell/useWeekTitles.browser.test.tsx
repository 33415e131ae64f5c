import { afterEach, expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { useWeekTitles } from './useWeekTitles'

afterEach(() => vi.unstubAllGlobals())

function packOf(week: number) {
  const title = { tr: `${week}. hafta`, en: `Week ${week}` }
  const steps: unknown[] = []
  const music = { level: 'kutu', scaleId: 'major', cycleId: 'c8', tempo: 80 }
  return { v: 1, course: 'zunu-ile-bestecilik', week, title, ...music, steps }
}

test('shows the titles of the weeks that could be loaded', async () => {
  vi.stubGlobal('fetch', async (url: string) => {
    const week = Number(url.match(/hafta-(\d+)/)?.[1])
    return week === 5 ? new Response('', { status: 404 }) : Response.json(packOf(week))
  })
  const { result } = await renderHook(() => useWeekTitles())
  await expect.poll(() => result.current.size).toBe(15)
  expect(result.current.has(5)).toBe(false)
  expect(result.current.get(16)).toEqual({ title: packOf(16).title, level: 'kutu' })
})
