import type { HomeworkRow } from './records'

const DUE_SOON_DAYS = 2
const SHOWN_DONE_ROWS = 5

/** A piece of news about an open homework. One can be new and nearly due. */
export interface HomeworkNotice {
  id: string
  kind: 'dueSoon' | 'new'
  week: number
}

export function isHomeworkOpen({ doneAt }: HomeworkRow): boolean {
  return doneAt === null
}

export function countOpenHomework(rows: readonly HomeworkRow[]): number {
  return rows.filter(isHomeworkOpen).length
}

/** The rows as the backend will answer once it knows which weeks were finished here. */
export function withFinishedWeeks(
  rows: readonly HomeworkRow[],
  weeks: readonly number[],
  now: string,
): HomeworkRow[] {
  return rows.map((row) =>
    isHomeworkOpen(row) && weeks.includes(row.week) ? { ...row, doneAt: now } : row,
  )
}

// Days and times are compared as the texts they are: those sort by themselves.
const ascending = (a: string, b: string) => (a < b ? -1 : Number(a > b))

/** What has no due day comes after what has one. */
function byDueDay(a: HomeworkRow, b: HomeworkRow): number {
  if (a.dueOn === b.dueOn) return ascending(b.assignedAt, a.assignedAt)
  if (a.dueOn === null) return 1
  return b.dueOn === null ? -1 : ascending(a.dueOn, b.dueOn)
}

/** What is to do, the next first, then what was done last. */
export function orderHomework(
  rows: readonly HomeworkRow[],
  doneLimit = SHOWN_DONE_ROWS,
): HomeworkRow[] {
  const done = rows.filter((row) => !isHomeworkOpen(row))
  done.sort((a, b) => ascending(b.doneAt ?? '', a.doneAt ?? ''))
  return [...rows.filter(isHomeworkOpen).sort(byDueDay), ...done.slice(0, doneLimit)]
}

/** Moves a day such as 2026-09-30 on the calendar, whatever the time zone. */
export function addDaysToDateKey(date: string, days: number): string {
  const [year = 1970, month = 1, day = 1] = date.split('-').map(Number)
  return new Date(Date.UTC(year, month - 1, day + days)).toISOString().slice(0, 10)
}

export function homeworkNotices(
  rows: readonly HomeworkRow[],
  seenAt: string | null,
  today: string,
): HomeworkNotice[] {
  const lastDueDay = addDaysToDateKey(today, DUE_SOON_DAYS)
  return rows.filter(isHomeworkOpen).flatMap(({ id, week, dueOn, assignedAt }) => {
    const isDueSoon = dueOn !== null && dueOn <= lastDueDay
    const isNew = seenAt === null || assignedAt > seenAt
    return [
      ...(isDueSoon ? [{ id: `${id}:due`, kind: 'dueSoon' as const, week }] : []),
      ...(isNew ? [{ id: `${id}:new`, kind: 'new' as const, week }] : []),
    ]
  })
}
