import { expect, it } from 'vitest'
import { addDaysToDateKey, homeworkNotices, orderHomework } from './homeworkList'
import type { HomeworkRow } from './records'

const row = (id: string, fields: Partial<HomeworkRow> = {}): HomeworkRow => ({
  id,
  studentId: 's',
  classId: 'c',
  week: 1,
  note: null,
  dueOn: null,
  assignedAt: '2026-09-01T08:00:00+00:00',
  doneAt: null,
  ...fields,
})

it('puts what is due next first, and the latest done last', () => {
  const done = [1, 2, 3, 4, 5, 6].map((day) => row(`done-${day}`, { doneAt: `2026-09-0${day}` }))
  const open = [
    row('old'),
    row('new', { assignedAt: '2026-09-02T08:00:00+00:00' }),
    row('later', { dueOn: '2026-09-30' }),
    row('next', { dueOn: '2026-09-12' }),
  ]
  expect(orderHomework([...done, ...open]).map(({ id }) => id)).toEqual([
    ...['next', 'later', 'new', 'old'],
    ...['done-6', 'done-5', 'done-4', 'done-3', 'done-2'],
  ])
})

it('tells what is new and what is due within two days', () => {
  const rows = [
    row('overdue', { dueOn: '2026-09-01' }),
    row('soon', { dueOn: '2026-10-01', assignedAt: '2026-09-20T00:00:00+00:00' }),
    row('later', { dueOn: '2026-10-02' }),
    row('done', { dueOn: '2026-09-29', doneAt: '2026-09-29' }),
  ]
  const ids = (seenAt: string | null) =>
    homeworkNotices(rows, seenAt, '2026-09-29').map(({ id }) => id)
  expect(ids('2026-09-10T00:00:00.000Z')).toEqual(['overdue:due', 'soon:due', 'soon:new'])
  expect(ids(null)).toContain('later:new')
})

it('counts days on the calendar', () => {
  expect(addDaysToDateKey('2028-02-28', 2)).toBe('2028-03-01')
  expect(addDaysToDateKey('2026-12-31', 1)).toBe('2027-01-01')
})
