import { COURSE_ID, packUrl } from './course'
import { type LessonPack, lessonPackSchema } from './pack'

export type PackLoadResult =
  { ok: true; pack: LessonPack } | { ok: false; reason: 'network' | 'invalid' | 'mismatch' }

async function fetchJson(
  url: string,
  fetchFile: typeof fetch,
): Promise<{ value: unknown } | undefined> {
  try {
    const answer = await fetchFile(url)
    return answer.ok ? { value: await answer.json() } : undefined
  } catch {
    return undefined
  }
}

/** Fetches a week of the course anew and takes it only when every rule holds. */
export async function loadWeekPack(
  week: number,
  fetchFile: typeof fetch = (...request) => fetch(...request),
): Promise<PackLoadResult> {
  const body = await fetchJson(`${import.meta.env.BASE_URL}${packUrl(week)}`, fetchFile)
  if (!body) return { ok: false, reason: 'network' }
  const parsed = lessonPackSchema.safeParse(body.value)
  if (!parsed.success) return { ok: false, reason: 'invalid' }
  const pack = parsed.data
  if (pack.week !== week || pack.course !== COURSE_ID) return { ok: false, reason: 'mismatch' }
  return { ok: true, pack }
}
