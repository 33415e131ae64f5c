import { COURSE_ID, packUrl } from './course'
import { type LessonPack, lessonPackSchema } from './pack'

export type PackLoadResult =
  { ok: true; pack: LessonPack } | { ok: false; reason: 'network' | 'invalid' | 'mismatch' }

const arrived = new Map<string, Response>()

/** Without a network, answers with the copy of a file that came before. */
const fetchOrRepeat = async (url: string): Promise<Response> => {
  try {
    const answer = await fetch(url)
    if (answer.ok) arrived.set(url, answer.clone())
    return answer
  } catch (error) {
    const before = arrived.get(url)
    if (!before) throw error
    return before.clone()
  }
}

async function fetchJson(
  url: string,
  fetchFile: (url: string) => Promise<Response>,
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
  fetchFile: (url: string) => Promise<Response> = fetchOrRepeat,
): Promise<PackLoadResult> {
  const body = await fetchJson(`${import.meta.env.BASE_URL}${packUrl(week)}`, fetchFile)
  if (!body) return { ok: false, reason: 'network' }
  const parsed = lessonPackSchema.safeParse(body.value)
  if (!parsed.success) return { ok: false, reason: 'invalid' }
  const pack = parsed.data
  if (pack.week !== week || pack.course !== COURSE_ID) return { ok: false, reason: 'mismatch' }
  return { ok: true, pack }
}
