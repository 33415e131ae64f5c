/*
 * Times loading and checking all week packs, with their files already in memory so that no network
 * is measured. The course is loaded twice on a slowed processor: the second time is set beside the
 * limit, the first is just reported.
 */
import { loadWeekPack, packUrl, WEEK_COUNT } from '@tuvo/lessons'

declare const slowDown: (times: number) => Promise<void>

/**
 * Raw text rather than parsed modules, because readFile builds a Response from it.
 */
const files = import.meta.glob<string>('../../public/packs/*/*.json', {
  eager: true,
  import: 'default',
  query: '?raw',
})

async function readFile(url: RequestInfo | URL): Promise<Response> {
  return new Response(files[`../../public${url}`])
}

/** The milliseconds it takes to load and check the whole course, as the map of the path does. */
async function loadCourse(): Promise<number> {
  const startedAt = performance.now()
  const weeks = Array.from({ length: WEEK_COUNT }, (_, i) => i + 1)
  const loads = await Promise.all(weeks.map((week) => loadWeekPack(week, readFile)))
  const elapsed = performance.now() - startedAt
  // Promise.all keeps the order of the weeks, so loads[i] belongs to weeks[i].
  const unsound = weeks.filter((_, i) => !loads[i].ok).map(packUrl)
  if (unsound.length > 0) throw new Error(`Not a sound pack: ${unsound.join(', ')}`)
  return elapsed
}

export default async function measure(): Promise<[string, string][]> {
  await slowDown(4)
  const first = await loadCourse()
  const again = await loadCourse()
  return [
    [
      'All lesson packs loaded and checked on a four times slower processor',
      `${again.toFixed(0)} ms (at most 50), the first time ${first.toFixed(0)} ms`,
    ],
  ]
}
