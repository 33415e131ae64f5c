import { afterAll, beforeAll, expect, it } from 'vitest'
import type { Database, Query } from './database'
import { type RunningServer, startServer } from './server'
import {
  ask,
  type Card,
  openClass,
  type Person,
  signInWithCard,
  signUp,
  signUpTeacher,
} from './testClient'
import { startTestServer, type TestServer } from './testServer'
import { makeKeys } from './tokens'

const STUDENTS = 20_000
const MOST_ROWS_READ_ONE_BY_ONE = 500

const crowd = `
  insert into auth.users (id, email)
    select md5('t' || i)::uuid, 't' || i || '@example.org' from generate_series(1, ${STUDENTS / 25}) i;
  insert into public.profiles (id, role) select id, 'teacher' from auth.users where email like 't%@example.org';
  insert into public.classes (id, teacher_id, name, join_code)
    select md5('c' || i)::uuid, md5('t' || i)::uuid, 'x', translate(lpad(to_hex(i), 6, 'Z'), '01abcdef', 'QRABCDEF')
    from generate_series(1, ${STUDENTS / 25}) i;
  insert into public.students (id, class_id, student_code)
    select md5('s' || i)::uuid, md5('c' || (i / 25 + 1))::uuid, 's' || i from generate_series(1, ${STUDENTS - 25}) i;
  insert into auth.users (id, is_anonymous) select md5('l' || i)::uuid, true from generate_series(1, ${STUDENTS - 25}) i;
  insert into auth.sessions (user_id, token_hash) select id, 'x' from auth.users;
  insert into app.student_logins select md5('l' || i)::uuid, md5('s' || i)::uuid from generate_series(1, ${STUDENTS - 25}) i;
  insert into app.piece_rows (id, student_id, title, file, editor) select 'ders-h03', id, 'x', '{}', '{}' from public.students;
  insert into public.homework (student_id, class_id, week) select id, class_id, 1 from public.students;
  insert into public.attendance select class_id, '2026-05-04', id from public.students;
  insert into public.activities (id, class_id, kind, payload) select id, id, 'piece', '{}' from public.classes;
  insert into public.activity_results (activity_id, student_id, payload) select class_id, id, '{"percents":[1]}' from public.students;
  insert into app.cards select id, 'x' from public.students;
  analyze;`

const found: string[] = []
let about = ''

/** Finds the tables that a transaction has read row by row, without an index. */
function watched(database: Database): Database {
  return {
    ...database,
    transaction: <Result>(work: (query: Query) => Promise<Result>) =>
      database.transaction(async (query) => {
        const result = await work(query)
        await query(`select set_config('role', 'none', true)`)
        const rows = await query(
          `select relname, seq_tup_read::integer as read from pg_stat_xact_user_tables
            where seq_tup_read > $1`,
          [MOST_ROWS_READ_ONE_BY_ONE],
        )
        for (const { relname, read } of rows) found.push(`${about}: ${read} rows of ${relname}`)
        return result
      }),
  }
}

let real: TestServer
let server: RunningServer
let people: Record<'teacher' | 'child' | 'parent', Person>
let classId: string
let card: Card

beforeAll(async () => {
  const keys = makeKeys()
  real = await startTestServer({ keys })
  await real.database.run(crowd)
  const teacher = await signUpTeacher(real, 'a@example.org')
  const opened = await openClass(teacher, 'AAAAAA', ['a1', 'a2'])
  classId = opened.id
  card = opened.cards[0]!
  const child = await signInWithCard(real, card)
  const parent = await signUp(real, 'p@example.org')
  // The rows read until now belong to the preparation, and must not count for the first request.
  await real.database.run('select pg_stat_force_next_flush()')
  server = await startServer({ database: watched(real.database), keys, port: 0 })
  const place = { ...real, address: server.address }
  const there = (person: Person): Person => ({
    ...person,
    ask: (...request) => {
      about = `${request[0]} ${request[1]}`
      return ask(place, person.token, request)
    },
  })
  people = { teacher: there(teacher), child: there(child), parent: there(parent) }
})
afterAll(() => server.close())

it('finds the rows of every request by an index, however many there are', async () => {
  const { teacher, child, parent } = people
  const { student_id, student_code: studentCode, join_code: joinCode } = card
  const rest = async (who: Person, method: string, path: string, body?: object) => {
    const answer = await who.ask(method, `/rest/v1/${path}`, body, 'return=representation')
    expect(answer.status, `${about} ${JSON.stringify(answer.body)}`).toBeLessThan(300)
    return answer.body
  }
  const call = (who: Person, name: string, sent = {}) => rest(who, 'POST', `rpc/${name}`, sent)
  const invoke = async (who: Person, name: string, sent: object) => {
    const answer = await who.ask('POST', `/functions/v1/${name}`, sent)
    expect(answer.status, `${name} ${JSON.stringify(answer.body)}`).toBe(200)
    return answer.body
  }

  const { code } = await invoke(teacher, 'parent-link', { action: 'create', studentId: student_id })
  await invoke(parent, 'parent-signup', { locale: 'tr', linkCode: code })
  const content = { title: 'x', file: {}, editor: {} }
  const [{ revision }] = await rest(child, 'POST', 'pieces', { ...content, id: 'x', student_id })
  await rest(child, 'PATCH', `pieces?id=eq.x&revision=eq.${revision}`, content)
  for (const who of [child, teacher, parent]) {
    await rest(who, 'GET', `pieces?select=*&student_id=eq.${student_id}&order=updated_at.desc`)
    await rest(who, 'GET', 'pieces?select=revision&id=eq.x')
    await rest(who, 'GET', 'students?select=id,student_code,consents&order=student_code.asc')
    await rest(who, 'GET', 'classes?select=*&archived_at=is.null&order=created_at.desc')
    await rest(who, 'GET', 'homework?select=*&order=assigned_at.desc')
    await rest(who, 'GET', 'profiles?select=role')
  }
  await rest(child, 'DELETE', 'pieces?id=eq.x')

  const newClass = { teacher_id: teacher.id, name: 'x', join_code: 'BBBBBB' }
  const [{ id }] = await rest(teacher, 'POST', 'classes', newClass)
  await rest(teacher, 'PATCH', `classes?id=eq.${id}`, { archived_at: null })
  const student = { class_id: id, student_code: 'b1' }
  await rest(teacher, 'POST', 'students?on_conflict=class_id,student_code', [student])
  const sent = { class_id: classId, kind: 'home_game', payload: {} }
  const [activity] = await rest(teacher, 'POST', 'activities', sent)
  await rest(child, 'GET', `activities?class_id=eq.${classId}&closed_at=is.null&order=sent_at.desc`)
  const result = { activity_id: activity.id, student_id, payload: { percents: [1] } }
  await rest(child, 'POST', 'activity_results', result)
  await rest(teacher, 'GET', `activity_results?activity_id=eq.${activity.id}&order=created_at.asc`)
  await rest(teacher, 'PATCH', `activities?id=eq.${activity.id}`, { closed_at: new Date() })
  await rest(teacher, 'GET', `attendance?class_id=eq.${classId}&on_date=eq.2026-05-04`)

  await call(teacher, 'set_teacher_pin', { p_pin: '1234' })
  const homework = { p_class: classId, p_students: null, p_week: 2, p_note: null, p_due: null }
  await call(teacher, 'assign_homework', homework)
  await call(child, 'assign_homework_pin', { p_pin: '1234', p_week: 2, p_note: null })
  await call(child, 'mark_attendance_pin', { p_pin: '1234' })
  await call(child, 'link_student_pin', { p_join_code: joinCode, p_pin: '1234' })
  await call(child, 'complete_homework', { p_week: 2 })
  await call(child, 'yol_progress_merge', { p_completed: [1], p_pending: [] })
  await call(parent, 'my_children_placements')
  const { cards } = await invoke(teacher, 'issue-cards', { studentIds: [student_id] })
  await invoke(child, 'student-login', { joinCode, studentCode, card: cards[0].card })
  await child.ask('GET', '/auth/v1/user')
  await child.ask('POST', '/auth/v1/signup', { data: {} })
  await invoke(parent, 'parent-consent', { studentId: student_id, items: {}, textVersion: '1' })
  await invoke(parent, 'export-my-data', { scope: 'child', studentId: student_id })
  await invoke(parent, 'delete-child', { studentId: student_id })
  expect(found).toEqual([])
})
