import { afterAll, beforeAll, describe, expect, it } from 'vitest'
import type { Database, Query } from './database'
import { type RunningServer, startServer } from './server'
import {
  ask,
  nobody,
  openClass,
  type Person,
  signInWithCard,
  signUp,
  signUpTeacher,
} from './testClient'
import { startTestServer, type TestServer } from './testServer'
import { makeKeys } from './tokens'

// Who sees which rows, and who may do what. Class A has the children 1 and 2, class B child 3,
// class C nobody; each parent has the child of the same number. Child 2 came with a Tuvo account.
const rights = `
                                  nobody  anonymous  newcomer  teacherA  teacherB  child1  child2  child3  parent2  parent3
sees profiles                     401     -          -         teacherA  teacherB  -       -       -       parent2  parent3
sees classes                      401     -          -         A         B+C       A       A       B       -        -
sees students                     401     -          -         1+2       3         1       2       3       2        3
sees pieces                       401     -          -         1+2+teacherA  3     1       2       3       2        3
sees activities                   401     -          -         A+A       B         A+A     A+A     B       -        -
sees activity_results             401     -          -         1+2       3         1       2       3       -        -
sees homework                     401     -          -         1+2       3         1       2       3       -        -
sees attendance                   401     -          -         1         3         -       -       -       -        -
sees yol_besteleri                401     403        403       403       403       403     403     403     403      403

deletes profiles                  401     -          -         -         -         -       -       -       -        -
deletes classes                   401     -          -         -         -         -       -       -       -        -
deletes students                  401     -          -         -         -         -       -       -       -        -
deletes activities                401     -          -         -         -         -       -       -       -        -
deletes activity_results          401     -          -         -         -         -       -       -       -        -
deletes homework                  401     -          -         -         -         -       -       -       -        -
deletes attendance                401     -          -         -         -         -       -       -       -        -

takes the role of a teacher       401     -          -         -         -         -       -       -       -        -
changes a role                    401     -          -         -         -         -       -       -       -        -
opens a class                     401     -          -         yes       yes       -       -       -       -        -
opens a class for teacher A       401     -          -         yes       -         -       -       -       -        -
archives class A                  401     -          -         yes       -         -       -       -       -        -
takes class A over                401     -          -         -         -         -       -       -       -        -
adds a code to class A            401     -          -         yes       -         -       -       -       -        -
adds a Tuvo code to class A       401     -          -         -         -         -       -       -       -        -
adds a child as its parent        401     -          -         -         -         -       -       -       -        -
takes child 1 as its parent       401     -          -         -         -         -       -       -       -        -
sends class A an activity         401     -          -         yes       -         -       -       -       -        -
closes an activity of class A     401     -          -         yes       -         -       -       -       -        -
changes an activity of class A    401     -          -         -         -         -       -       -       -        -
sends the result of child 1       401     -          -         -         -         yes     -       -       -        -
sends its own result to class A   401     -          -         -         -         yes     yes     -       -        -
sends one to a closed activity    401     -          -         -         -         -       -       -       -        -
changes a result of child 1       401     -          -         -         -         -       -       -       -        -
gives child 1 homework directly   401     -          -         -         -         -       -       -       -        -
finishes homework directly        401     -          -         -         -         -       -       -       -        -
marks child 1 present directly    401     -          -         -         -         -       -       -       -        -
moves a day of attendance         401     -          -         -         -         -       -       -       -        -
adds a tune of child 1            401     -          -         -         -         yes     -       -       -        -
saves a piece of child 1          401     -          -         -         -         yes     -       -       -        -
saves a piece as an adult         401     -          -         yes       yes       -       -       -       -        -
saves a piece as teacher A        401     -          -         yes       -         -       -       -       -        -
changes a piece of child 1        401     -          -         -         -         yes     -       -       -        -
deletes a piece of child 1        401     -          -         -         -         yes     -       -       -        -

sets a PIN                        401     -          -         yes       yes       -       -       -       -        -
gives class A homework            401     -          -         yes       -         -       -       -       -        -
marks child 1 present in A        401     -          -         yes       -         -       -       -       -        -
marks child 3 present in A        401     -          -         -         -         -       -       -       -        -
adds by Tuvo code to class A      401     -          -         yes       -         -       -       -       -        -
releases child 2 as its teacher   401     -          -         yes       -         -       -       -       -        -
releases child 2 as its parent    401     -          -         -         -         -       -       -       yes      -
merges own progress               401     -          -         -         -         yes     yes     yes     -        -
finishes own homework             401     yes        yes       yes       yes       yes     yes     yes     yes      yes
asks whether there is a PIN       401     yes        yes       yes       yes       yes     yes     yes     yes      yes
sees where own children are       401     -          -         -         -         -       -       -       2        3
gives homework by a wrong PIN     401     -          -         -         -         -       -       -       -        -
marks itself by a wrong PIN       401     -          -         -         -         -       -       -       -        -
joins class A by a wrong PIN      401     -          -         -         -         -       -       -       -        -
makes an invite                   401     -          -         -         -         -       -       -       -        -
tidies                            401     -          -         -         -         -       -       -       -        -
makes a Tuvo sign-in code         401     -          -         -         -         -       -       -       -        -
makes a child code                401     -          -         -         -         -       -       -       -        -
lists the children of an account  401     -          -         -         -         -       -       -       -        -
exchanges a Tuvo code directly    401     -          -         -         -         -       -       -       -        -
signs a child in directly         401     -          -         -         -         -       -       -       -        -

becomes a teacher with a code     401     -          yes       yes       yes       -       -       -       -        -
becomes a parent                  401     -          yes       -         -         -       -       -       yes      yes
signs in with the card of child 1 401     yes        -         -         -         yes     yes     yes     -        -
issues a card for child 1         401     -          -         yes       -         -       -       -       -        -
makes a parent link for child 1   401     -          -         yes       -         -       -       -       -        -
uses a parent link                401     -          -         -         -         -       -       -       yes      yes
consents for child 2              401     -          -         -         -         -       -       -       yes      -
exports the data of child 2       401     -          -         -         -         -       -       -       yes      -
deletes child 2                   401     -          -         -         -         -       -       -       yes      -
`
const NAME_WIDTH = 34
const [, ...lines] = rights.split('\n').filter((line) => line.trim() !== '')
const cellsOf = (line: string) => line.slice(NAME_WIDTH).trim().split(/\s+/)
const expected = new Map(
  lines.map((line) => [line.slice(0, NAME_WIDTH).trim(), cellsOf(line).join(' ')]),
)

interface Asking extends Person {
  /** The student row of a child; for everybody else that of child 1. */
  student: string
}
type Step = (who: Asking) => Parameters<Person['ask']>

const rest = (table: string) => `/rest/v1/${table}`
const add =
  (table: string, row: (who: Asking) => object): Step =>
  (who) => ['POST', rest(table), row(who), 'return=minimal']
const change =
  (table: string, filter: string, row: object): Step =>
  () => ['PATCH', `${rest(table)}?${filter}`, row, 'return=representation']
const remove =
  (table: string, filter: string): Step =>
  () => ['DELETE', `${rest(table)}?${filter}`, undefined, 'return=representation']
const call =
  (name: string, sent: object | ((who: Asking) => object) = {}): Step =>
  (who) => ['POST', rest(`rpc/${name}`), typeof sent === 'function' ? sent(who) : sent]
const invoke =
  (name: string, sent: object): Step =>
  () => ['POST', `/functions/v1/${name}`, sent]

const allRights = ['select', 'insert', 'update', 'delete']
const tables = ['profiles', 'classes', 'students', 'activities', 'activity_results', 'homework']
const steps: Record<string, Step> = {}
// The database refuses to delete a class with students, so the classes step takes the empty one.
const filterOf = (table: string) =>
  ({ classes: 'join_code=eq.CCCCCC', attendance: 'on_date=not.is.null' })[table] ?? 'id=not.is.null'
for (const table of [...tables, 'attendance', 'pieces', 'yol_besteleri'])
  steps[`sees ${table}`] = () => ['GET', rest(table)]
for (const table of [...tables, 'attendance'])
  steps[`deletes ${table}`] = remove(table, filterOf(table))

/** Commands that open a right on purpose, for the requests that follow. */
let opened: string[] = []

/** Undoes all changes once the answer is known, so that no request affects the next one. */
function rehearsal(database: Database): Database {
  return {
    ...database,
    transaction: async <Result>(work: (query: Query) => Promise<Result>) => {
      const undo = new Error('undo')
      let result: Result
      try {
        return await database.transaction(async (query) => {
          for (const command of opened) await query(command)
          result = await work(query)
          throw undo
        })
      } catch (error) {
        if (error !== undo) throw error
        return result!
      }
    },
  }
}

let real: TestServer
let server: RunningServer
let people: Asking[]
/** What a row is called in the table above, by the ids it holds. */
const labels = new Map<string, string>()

beforeAll(async () => {
  const keys = makeKeys()
  real = await startTestServer({ keys })
  const { database } = real
  const teacherA = await signUpTeacher(real, 'a@example.org')
  const teacherB = await signUpTeacher(real, 'b@example.org')
  const classA = await openClass(teacherA, 'AAAAAA', ['c1', 'c2'])
  const classB = await openClass(teacherB, 'BBBBBB', ['c3'])
  const classC = await openClass(teacherB, 'CCCCCC', [])
  const cards = [...classA.cards, ...classB.cards]
  const [one = '', two = '', three = ''] = cards.map((card) => card.student_id)
  const children = await Promise.all(cards.map((card) => signInWithCard(real, card)))
  const parents = await Promise.all(
    ['p2@example.org', 'p3@example.org'].map((email) => signUp(real, email)),
  )
  for (const [index, student] of [two, three].entries()) {
    const [teacher, parent] = [[teacherA, teacherB][index]!, parents[index]!]
    const link = { action: 'create', studentId: student }
    const { code } = (await teacher.ask('POST', '/functions/v1/parent-link', link)).body
    await parent.ask('POST', '/functions/v1/parent-signup', { locale: 'tr', linkCode: code })
  }

  const sent = { kind: 'home_game', payload: { rounds: 1 } }
  const publish = async (teacher: Person, class_id: string): Promise<string> =>
    (await teacher.ask('POST', rest('activities'), { ...sent, class_id }, 'return=representation'))
      .body[0].id
  const closed = await publish(teacherA, classA.id)
  const [open, openB] = [await publish(teacherA, classA.id), await publish(teacherB, classB.id)]
  const piece = { id: 'ders-h03', title: 'Yağmur', file: {}, editor: {} }
  for (const [index, child] of children.entries()) {
    const student_id = cards[index]!.student_id
    const payload = { percents: [100] }
    const activity_id = index === 2 ? openB : open
    await child.ask('POST', rest('activity_results'), { activity_id, student_id, payload })
    await child.ask('POST', rest('pieces'), { ...piece, student_id })
  }
  await teacherA.ask('POST', rest('pieces'), { ...piece, profile_id: teacherA.id })
  await teacherA.ask('PATCH', `${rest('activities')}?id=eq.${closed}`, { closed_at: new Date() })
  const week = { p_students: null, p_week: 1, p_note: null, p_due: null }
  const present = { p_date: '2026-05-04', p_present: true }
  for (const [teacher, p_class, p_student] of [
    [teacherA, classA.id, one],
    [teacherB, classB.id, three],
  ] as const) {
    await teacher.ask('POST', rest('rpc/assign_homework'), { ...week, p_class })
    await teacher.ask('POST', rest('rpc/mark_attendance'), { ...present, p_class, p_student })
  }
  const link = { action: 'create', studentId: one }
  const { code } = (await teacherA.ask('POST', '/functions/v1/parent-link', link)).body
  const childCode = await database.transaction(async (query) => {
    await query(`update public.students set student_code = 'TVO_C2' where id = $1`, [two])
    const [made] = await query('select public.new_tuvo_child($1) as code', [parents[0]!.id])
    await query('update app.tuvo_children set student_id = $1', [two])
    return made!.code as string
  })

  server = await startServer({ database: rehearsal(database), keys, port: 0 })
  const here = { ...real, address: server.address }
  const persons = [
    nobody(real),
    await signUp(real),
    await signUp(real, 'new@example.org'),
    ...[teacherA, teacherB],
    ...children,
    ...parents,
  ]
  people = persons.map((person) => {
    const index = children.indexOf(person)
    const askHere: Person['ask'] = (...request) => ask(here, person.token, request)
    return { ...person, ask: askHere, student: cards[index]?.student_id ?? one }
  })
  const named = { teacherA, teacherB, parent2: parents[0]!, parent3: parents[1]! }
  for (const [name, { id }] of Object.entries(named)) labels.set(id, name)
  for (const [index, student] of [one, two, three].entries()) labels.set(student, `${index + 1}`)
  labels.set(classA.id, 'A').set(classB.id, 'B').set(classC.id, 'C')

  const result = (activity_id: string, student_id: string) => ({
    activity_id,
    student_id,
    payload: { percents: [1] },
  })
  const newClass = { name: 'X', join_code: 'XXXXXX' }
  const newPiece = { ...piece, id: 'new' }
  const all = 'id=not.is.null'
  Object.assign(steps, {
    'takes the role of a teacher': add('profiles', ({ id }) => ({ id, role: 'teacher' })),
    'changes a role': change('profiles', all, { role: 'parent' }),
    'opens a class': add('classes', ({ id }) => ({ ...newClass, teacher_id: id })),
    'opens a class for teacher A': add('classes', () => ({ ...newClass, teacher_id: teacherA.id })),
    'archives class A': change('classes', `id=eq.${classA.id}`, { archived_at: new Date() }),
    'takes class A over': change('classes', `id=eq.${classA.id}`, { teacher_id: teacherB.id }),
    'adds a code to class A': add('students', () => ({ class_id: classA.id, student_code: 'x' })),
    'adds a Tuvo code to class A': add('students', () => ({
      class_id: classA.id,
      student_code: 'TVO_X',
    })),
    'adds a child as its parent': add('students', () => ({
      class_id: classA.id,
      student_code: 'x',
      parent_id: parents[0]!.id,
    })),
    'takes child 1 as its parent': change('students', all, { parent_id: parents[0]!.id }),
    'sends class A an activity': add('activities', () => ({ ...sent, class_id: classA.id })),
    'closes an activity of class A': change('activities', `id=eq.${open}`, {
      closed_at: new Date(),
    }),
    'changes an activity of class A': change('activities', `id=eq.${open}`, { payload: {} }),
    'sends the result of child 1': add('activity_results', () => result(open, one)),
    'sends its own result to class A': add('activity_results', ({ student }) =>
      result(open, student),
    ),
    'sends one to a closed activity': add('activity_results', ({ student }) =>
      result(closed, student),
    ),
    'changes a result of child 1': change('activity_results', all, { payload: {} }),
    'gives child 1 homework directly': add('homework', () => ({
      class_id: classA.id,
      student_id: one,
      week: 2,
    })),
    'finishes homework directly': change('homework', all, { done_at: new Date() }),
    'marks child 1 present directly': add('attendance', () => ({
      class_id: classA.id,
      student_id: one,
      on_date: '2026-05-05',
    })),
    'moves a day of attendance': change('attendance', 'student_id=not.is.null', {
      on_date: '2026-05-06',
    }),
    'adds a tune of child 1': add('yol_besteleri', () => ({ student_id: one, week: 1, notes: [] })),
    'saves a piece of child 1': add('pieces', () => ({ ...newPiece, student_id: one })),
    'saves a piece as an adult': add('pieces', ({ id }) => ({ ...newPiece, profile_id: id })),
    'saves a piece as teacher A': add('pieces', () => ({ ...newPiece, profile_id: teacherA.id })),
    'changes a piece of child 1': change('pieces', `student_id=eq.${one}`, { title: 'x' }),
    'deletes a piece of child 1': remove('pieces', `student_id=eq.${one}`),
    'sets a PIN': call('set_teacher_pin', { p_pin: '1234' }),
    'gives class A homework': call('assign_homework', { ...week, p_class: classA.id }),
    'marks child 1 present in A': call('mark_attendance', {
      ...present,
      p_class: classA.id,
      p_student: one,
    }),
    'marks child 3 present in A': call('mark_attendance', {
      ...present,
      p_class: classA.id,
      p_student: three,
    }),
    'adds by Tuvo code to class A': call('add_student_by_tuvo_code', {
      p_class: classA.id,
      p_code: childCode,
    }),
    'releases child 2 as its teacher': call('release_student', { p_student: two }),
    'releases child 2 as its parent': call('release_child', { p_student: two }),
    'merges own progress': call('yol_progress_merge', { p_completed: [1], p_pending: [] }),
    'finishes own homework': call('complete_homework', { p_week: 9 }),
    'asks whether there is a PIN': call('has_teacher_pin'),
    'sees where own children are': call('my_children_placements'),
    'gives homework by a wrong PIN': call('assign_homework_pin', {
      ...{ p_pin: '0000', p_week: 1, p_note: null },
    }),
    'marks itself by a wrong PIN': call('mark_attendance_pin', { p_pin: '0000' }),
    'joins class A by a wrong PIN': call('link_student_pin', {
      ...{ p_join_code: 'AAAAAA', p_pin: '0000' },
    }),
    'makes an invite': call('new_invite'),
    tidies: call('tidy'),
    'makes a Tuvo sign-in code': call('new_tuvo_code', {
      p_user: teacherA.id,
      p_is_new: false,
      p_challenge: 'x',
      p_return_to: 'x',
    }),
    'makes a child code': call('new_tuvo_child', { p_adult: parents[0]!.id, p_student: two }),
    'lists the children of an account': call('tuvo_children_of', { p_adult: parents[0]!.id }),
    'exchanges a Tuvo code directly': call('fn_tuvo_giris_al', { p: { kod: 'x' } }),
    'signs a child in directly': call('fn_tuvo_cocuk_al', {
      p: { kod: childCode },
      p_user: people[1]!.id,
    }),
    'becomes a teacher with a code': invoke('accept-invite', { code: await real.newInvite() }),
    'becomes a parent': invoke('parent-signup', { locale: 'tr' }),
    'signs in with the card of child 1': invoke('student-login', {
      joinCode: 'aaaaaa',
      studentCode: 'c1',
      card: cards[0]!.card.toLowerCase(),
    }),
    'issues a card for child 1': invoke('issue-cards', { studentIds: [one] }),
    'makes a parent link for child 1': invoke('parent-link', { action: 'create', studentId: one }),
    'uses a parent link': invoke('parent-link', { action: 'use', code }),
    'consents for child 2': invoke('parent-consent', {
      studentId: two,
      items: { I3: true },
      textVersion: '1',
    }),
    'exports the data of child 2': invoke('export-my-data', { scope: 'child', studentId: two }),
    'deletes child 2': invoke('delete-child', { studentId: two }),
  })
})

afterAll(() => server.close())

type RowIds = Partial<Record<'id' | 'class_id' | 'student_id' | 'profile_id', string>>
function labelOf({ id, class_id, student_id, profile_id }: RowIds): string {
  const known = [id, student_id, profile_id, class_id].find((value) => labels.has(value ?? ''))
  return labels.get(known ?? '') ?? '?'
}

async function outcome(step: string, who: Asking): Promise<string> {
  const { status, body } = await who.ask(...steps[step]!(who))
  const isRefused = status >= 400 || body?.ok === false || body?.length === 0
  if (step.startsWith('sees ') && !isRefused) return body.map(labelOf).sort().join('+')
  if (status === 401 || (step.startsWith('sees ') && status >= 400)) return String(status)
  return isRefused ? '-' : 'yes'
}

async function outcomes(step: string): Promise<string> {
  const found: string[] = []
  for (const who of people) found.push(await outcome(step, who))
  return found.join(' ')
}

describe('everybody sees and does what is theirs', () => {
  it.each([...expected.keys()])('%s', async (step) => {
    expect(await outcomes(step)).toBe(expected.get(step))
  })
})

/** Tables and procedures that requests can reach, but that lack a line above or any row rights. */
async function unseenRights(query: Query): Promise<string[]> {
  const paths = [...expected.keys()].map((step) => steps[step]!(people[0]!)[1].split(/[/?]/))
  const isCalled = (name: string) => {
    const served = name.replace(/^fn_/, '').replaceAll('_', '-')
    return paths.some((path) => path.includes(name) || path.includes(served))
  }
  const tables = await query(`
    select relname as name, nspname as schema, case relkind
        when 'v' then exists (select from pg_options_to_table(reloptions) where option_name = 'security_invoker' and option_value::boolean)
        else relrowsecurity end as is_guarded
      from pg_class c join pg_namespace n on n.oid = relnamespace
      where relkind in ('r', 'p', 'f', 'v', 'm') and nspname !~ '^(pg_|information_schema$)' and (nspname = 'public' or exists (
        select from unnest(array['anon', 'authenticated']) role where has_any_column_privilege(role, c.oid, 'select, insert, update')))`)
  // Where two procedures have the same name, the table above shows the rights of only one.
  const procedures = await query(`
    select proname as name, count(*) = 1 as is_only from pg_proc
      where pronamespace = 'public'::regnamespace
        and (has_function_privilege('anon', oid, 'execute') or has_function_privilege('authenticated', oid, 'execute'))
      group by proname`)
  const isShown = (name: unknown, schema: unknown) =>
    schema !== 'public' || expected.has(`sees ${name}`)
  return [
    ...tables.filter(({ name, schema, is_guarded }) => !is_guarded || !isShown(name, schema)),
    ...procedures.filter(({ name, is_only }) => !is_only || !isCalled(String(name))),
  ].map(({ name }) => String(name))
}

it('has a line for everything that requests reach, and no table shows all of its rows', async () => {
  expect(await real.database.transaction(unseenRights)).toEqual([])
})

const forgotten = {
  'row rights': 'create table public.added (id uuid)',
  'row rights of a hidden table':
    'create table app.added (id uuid); grant select (id) on app.added to authenticated',
  'the line of a table':
    'create table public.added (id uuid); alter table public.added enable row level security',
  'the rights of whoever looks at a view': 'create view public.added as table public.students',
  'that copies have no row rights':
    'create materialized view public.added as table public.students',
  'the line of a procedure': `create function public.added() returns int language sql as 'select 1';
    grant execute on function public.added to anon`,
  'that a name stands for one procedure': `create function public.has_teacher_pin(x int) returns int
    language sql as 'select 1'; grant execute on function public.has_teacher_pin(int) to public`,
}

it.each(Object.entries(forgotten))('notices who forgets %s', async (_, script) => {
  opened = script.split(';')
  const found = await rehearsal(real.database).transaction(unseenRights)
  opened = []
  expect(found).toHaveLength(1)
})

/** Whether the table above would show these commands, for the table or procedure they are about. */
async function isNoticed(name: string, commands: string[]): Promise<boolean> {
  opened = commands
  try {
    for (const step of expected.keys()) {
      const [, path] = steps[step]!(people[0]!)
      const isAboutIt = path.split(/[/?]/).includes(name)
      if (isAboutIt && (await outcomes(step)) !== expected.get(step)) return true
    }
    return false
  } finally {
    opened = []
  }
}

describe('the table above notices a right that is opened on purpose', () => {
  it('in every rule about rows', async () => {
    const policies = await real.database.transaction((query) =>
      query(`
        select format('%I on %I.%I', policyname, schemaname, tablename) as place, tablename,
          array_remove(array[case when qual <> '' then 'using' end, case when with_check <> '' then 'with check' end], null) as kinds
        from pg_policies`),
    )
    expect(policies.length).toBeGreaterThan(15)
    const unnoticed: string[] = []
    for (const { place, tablename, kinds } of policies)
      for (const kind of kinds as string[]) {
        const table = tablename === 'piece_rows' ? 'pieces' : String(tablename)
        const command = `alter policy ${place} ${kind} (true)`
        if (!(await isNoticed(table, [command]))) unnoticed.push(command)
      }
    expect(unnoticed).toEqual([])
  })

  it('on every table', async () => {
    const unnoticed: string[] = []
    for (const table of [...tables, 'attendance', 'yol_besteleri'])
      for (const right of table === 'yol_besteleri' ? ['select'] : allRights)
        for (const role of ['anon', 'authenticated']) {
          const rule = right === 'insert' ? 'with check (true)' : 'using (true)'
          const commands = [
            `grant ${right === 'select' ? '' : 'select, '}${right} on public.${table} to ${role}`,
            `create policy opened on public.${table} for ${right} to ${role} ${rule}`,
          ]
          if (!(await isNoticed(table, commands))) unnoticed.push(commands.join('; '))
        }
    expect(unnoticed).toEqual([])
  })

  it('on every procedure of the server itself', async () => {
    const closed = await real.database.transaction((query) =>
      query(`select proname as name, oid::regprocedure::text as signature from pg_proc
        where pronamespace = 'public'::regnamespace and not has_function_privilege('authenticated', oid, 'execute')`),
    )
    expect(closed.length).toBeGreaterThan(5)
    for (const { name, signature } of closed) {
      const command = `grant execute on function ${signature} to authenticated`
      expect(await isNoticed(String(name), [command]), command).toBe(true)
    }
  })
})
