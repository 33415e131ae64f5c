import { loadWeekPack, packUrl, WEEK_COUNT } from '@tuvo/lessons'

declare const slowDown: (times: number) => Promise<void>

const files = import.meta.glob<string>('../../public/packs/*/*.json', {
  eager: true,
  import: 'default',
  query: '?raw',
})

async function readFile(url: RequestInfo | URL): Promise<Response> {
  return new Response(files[`../../public/${url}`])
}

export default async function measure(): Promise<[string, string][]> {
  await slowDown(4)
  const startedAt = performance.now()
  const weeks = Array.from({ length: WEEK_COUNT }, (_, i) => i + 1)
  const loads = await Promise.all(weeks.map((week) => loadWeekPack(week, readFile)))
  const elapsed = performance.now() - startedAt
  const missing = weeks.filter((_, i) => !loads[i].ok).map(packUrl)
  if (missing.length > 0) throw new Error(`Not a sound pack: ${missing.join(', ')}`)
  return [
    [
      'All lesson packs loaded and checked, four times slower',
      `${elapsed.toFixed(0)} ms (50 at most)`,
    ],
  ]
}
