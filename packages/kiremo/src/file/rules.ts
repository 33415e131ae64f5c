/*
 * Adds the rules that compare fields with one another: group sums, rising degrees, sections laid
 * end to end, events within their cycle and barred name keys. Each rule returns a list of paths
 * and messages, which is empty when the rule is kept. The schema at the end joins these lists to
 * the field checks, and eventFits also serves the writing of files.
 */
import * as z from '@tuvo/theory/zod'
import { childNameKeysIn } from '../childNames'
import { fileFields, type KiremoEvent, type KiremoFile, type KiremoTrack } from './schema'

type FileTime = KiremoFile['time']

interface Issue {
  path: (string | number)[]
  message: string
}

function childNameIssues(file: KiremoFile): Issue[] {
  return childNameKeysIn(file.meta, file).map((key) => ({
    path: ['meta', key],
    message: `Çocuk adı alanı (${key}) yasaktır; yalnız author_code kullanılır`,
  }))
}

function groupingIssues({ grouping, cycle_steps }: FileTime): Issue[] {
  // For a cycle of 8, groups of 3, 3 and 2 pass, while a single group of 4 is refused.
  if (grouping.reduce((sum, steps) => sum + steps, 0) === cycle_steps) return []
  return [{ path: ['time', 'grouping'], message: 'grouping toplamı cycle_steps olmalı' }]
}

function degreeIssues({ degrees }: KiremoFile['scale']): Issue[] {
  // Equal neighbours fail as well: in 0, 2, 2, 5, 7 the second 2 is not above the first.
  if (degrees.every((degree, index) => index === 0 || degree > degrees[index - 1]!)) return []
  return [{ path: ['scale', 'degrees'], message: 'scale.degrees artan sırada olmalı' }]
}

function sectionIssues({ sections, cycle_steps }: FileTime): Issue[] {
  return sections.flatMap(({ start, length }, index) => {
    // Sections must follow one another without gaps: with a cycle of 16, the third starts at 32
    // and lasts 16.
    if (start === index * cycle_steps && length === cycle_steps) return []
    const message = 'bölüm start = i * cycle_steps ve length = cycle_steps olmalı'
    return [{ path: ['time', 'sections', index], message }]
  })
}

/** Whether an event ends with its cycle and lies within the piece. */
export function eventFits({ step, len }: KiremoEvent, { sections, cycle_steps }: FileTime) {
  // Without sections the piece counts as four cycles, so a cycle of 16 allows steps 0 to 63.
  const pieceSteps = (sections.length || 4) * cycle_steps
  // In a cycle of 16, step 14 with length 2 ends exactly at 16 and fits. Length 3 would run into
  // the next cycle and fails.
  return step < pieceSteps && (step % cycle_steps) + len <= cycle_steps
}

function eventIssues(event: KiremoEvent, role: KiremoTrack['role'], time: FileTime): Issue[] {
  const issues: Issue[] = []
  if (role === 'drums' && !event.row)
    issues.push({ path: ['row'], message: 'drums izinde row zorunludur' })
  // Compared with undefined because 0 is a valid `p`, whereas an empty `row` counts as missing.
  if (role !== 'drums' && event.p === undefined)
    issues.push({ path: ['p'], message: 'melodik izde p (perde) zorunludur' })
  if (!eventFits(event, time))
    issues.push({ path: ['len'], message: 'olay step + len döngü ya da parça sınırını aşamaz' })
  return issues
}

function trackIssues({ tracks, time }: KiremoFile): Issue[] {
  // An event's rules know only their own field, such as `len`. The place of the event is put in
  // front here, giving tracks, 2, events, 0, len.
  return tracks.flatMap(({ role, events }, trackIndex) =>
    events.flatMap((event, eventIndex) =>
      eventIssues(event, role, time).map(({ path, message }) => ({
        path: ['tracks', trackIndex, 'events', eventIndex, ...path],
        message,
      })),
    ),
  )
}

/** The rules that concern several fields. They run only once every field has passed by itself. */
function crossFieldIssues(file: KiremoFile): Issue[] {
  return [
    ...childNameIssues(file),
    ...groupingIssues(file.time),
    ...degreeIssues(file.scale),
    ...sectionIssues(file.time),
    ...trackIssues(file),
  ]
}

/**
 * The second stage gets the output of the first, so defaults such as an empty `sections` are
 * already filled in when the rules read them.
 */
export const kiremoFileSchema = z.pipe(
  fileFields,
  z.custom<KiremoFile>().check(({ value, issues }) => {
    for (const issue of crossFieldIssues(value))
      issues.push({ code: 'custom', input: value, ...issue })
  }),
)
