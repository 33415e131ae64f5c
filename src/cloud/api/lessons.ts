import { cutText } from '@tuvo/kiremo'
import * as z from '@tuvo/theory/zod'
import { CloudError } from '../error'
import type { LessonOperations } from '../operations'
import { HOMEWORK_NOTE_MAX, type HomeworkRow, TEACHER_PIN_PATTERN } from '../records'
import { enc, readAnswer, readRows } from './answers'
import type { Connection } from './connection'
import { readConsents } from './consents'
import type { Procedures } from './procedures'
import { readPinLinkResult, readPinResult } from './refusals'

const homeworkRow = z.object({
  id: z.string(),
  student_id: z.string(),
  class_id: z.string(),
  week: z.int(),
  note: z.nullable(z.string()),
  due_on: z.nullable(z.string()),
  assigned_at: z.string(),
  done_at: z.nullable(z.string()),
})
const countAnswer = z.object({ count: z.number() })
const presentRow = z.object({ student_id: z.string() })
const mergeAnswer = z.object({ completed: z.array(z.int()), pending: z.array(z.int()) })
const consentsRow = z.array(z.object({ consents: z.unknown() }))

function readHomework(answer: unknown): HomeworkRow[] {
  return readRows(homeworkRow, answer).map((row) => ({
    id: row.id,
    studentId: row.student_id,
    classId: row.class_id,
    week: row.week,
    note: row.note,
    dueOn: row.due_on,
    assignedAt: row.assigned_at,
    doneAt: row.done_at,
  }))
}

const noteToSend = (note: string) => cutText(note.trim(), HOMEWORK_NOTE_MAX) || null

export function lessonApi(
  connection: Connection,
  { json, rpc }: Procedures,
  refreshStudentClass: () => Promise<void>,
): LessonOperations {
  function requireStudentId(): string {
    const { student } = connection.requireSession()
    if (!student) throw new CloudError('forbidden')
    return student.studentId
  }

  return {
    hasTeacherPin: async () => (await rpc('has_teacher_pin', {})) === true,

    async setTeacherPin(pin) {
      if (!TEACHER_PIN_PATTERN.test(pin)) throw new CloudError('bad_request')
      await rpc('set_teacher_pin', { p_pin: pin })
    },

    async assignHomework(classId, studentIds, week, note, due) {
      const answer = await rpc('assign_homework', {
        p_class: classId,
        p_students: studentIds,
        p_week: week,
        p_note: noteToSend(note),
        p_due: due,
      })
      return countAnswer.safeParse(answer).data?.count ?? 0
    },

    listClassHomework: async (classId) =>
      readHomework(
        await json(`/rest/v1/homework?select=*&class_id=eq.${enc(classId)}&order=assigned_at.desc`),
      ),

    async markAttendance(classId, studentId, date, isPresent) {
      await rpc('mark_attendance', {
        p_class: classId,
        p_student: studentId,
        p_date: date,
        p_present: isPresent,
      })
    },

    async listAttendance(classId, date) {
      const filter = `class_id=eq.${enc(classId)}&on_date=eq.${enc(date)}`
      const answer = await json(`/rest/v1/attendance?select=student_id&${filter}`)
      return readRows(presentRow, answer).map((row) => row.student_id)
    },

    assignHomeworkPin: async (pin, week, note) =>
      readPinResult(
        await rpc('assign_homework_pin', { p_pin: pin, p_week: week, p_note: noteToSend(note) }),
      ),

    markAttendancePin: async (pin) =>
      readPinResult(await rpc('mark_attendance_pin', { p_pin: pin })),

    async linkStudentPin(joinCode, pin) {
      const inputs = { p_join_code: joinCode.trim().toUpperCase(), p_pin: pin }
      const result = readPinLinkResult(await rpc('link_student_pin', inputs))
      // The student is in the class even if this fails. Then the next start shows the class's name.
      if (result.ok) await refreshStudentClass().catch(() => {})
      return result
    },

    myHomework: async () =>
      readHomework(await json('/rest/v1/homework?select=*&order=assigned_at.desc')),

    async completeHomework(week) {
      await rpc('complete_homework', { p_week: week })
    },

    mergeProgress: async (completed, pending) =>
      readAnswer(
        mergeAnswer,
        await rpc('yol_progress_merge', { p_completed: completed, p_pending: pending }),
      ),

    async myConsents() {
      const id = enc(requireStudentId())
      const answer = await connection.json(`/rest/v1/students?id=eq.${id}&select=consents`)
      return readConsents(consentsRow.safeParse(answer).data?.[0]?.consents)
    },

    async sendTune(week, notes) {
      await connection.json('/rest/v1/yol_besteleri', {
        method: 'POST',
        body: { student_id: requireStudentId(), week, notes },
        prefer: 'return=minimal',
      })
    },
  }
}
