import { afterAll, beforeAll, expect, it } from 'vitest'
import { migrate, migrationScripts, platformScript } from './database'
import { openEmbedded } from './embedded'
import { type RunningServer, startServer } from './server'
import { ask, type Person, signInWithCard, signUp } from './testClient'
import { startTestServer, type TestServer } from './testServer'

let server: TestServer
let updated: RunningServer
let adult: Person

beforeAll(async () => {
  server = await startTestServer()
  adult = await signUp(server, 'a@example.org')
  await server.database.run(`
    create table public.later (secret text);
    insert into public.later values ('x');
    create function public.later_secret() returns text language sql security definer
      as 'select secret from public.later';
    create function public.later_sum(p_old integer, p_new integer default 2) returns integer
      language sql as 'select p_old + p_new';
    grant execute on function public.later_sum to authenticated`)
  const keys = { secret: server.secret, publicKey: server.publicKey }
  const database = { ...server.database, close: async () => {} }
  updated = await startServer({ database, keys, port: 0 })
})
afterAll(async () => {
  await updated.close()
  await server.close()
})

it('keeps what an update adds closed, unless the update gives a right to it', async () => {
  const requests: Parameters<Person['ask']>[] = [
    ['GET', '/rest/v1/later'],
    ['POST', '/rest/v1/later', { secret: 'y' }],
    ['PATCH', '/rest/v1/later?secret=eq.x', { secret: 'y' }],
    ['DELETE', '/rest/v1/later?secret=eq.x'],
    ['POST', '/rest/v1/rpc/later_secret', {}],
  ]
  for (const request of requests) {
    expect((await ask(updated, '', request)).status, String(request)).toBe(401)
    expect((await ask(updated, adult.token, request)).status, String(request)).toBe(403)
  }
})

it('answers tablets that do not know the newest argument of a procedure yet', async () => {
  const sum = async (sent: object) => {
    const path = '/rest/v1/rpc/later_sum'
    const { status, body } = await ask(updated, adult.token, ['POST', path, sent])
    return status === 200 ? body : body.code
  }
  expect(await sum({ p_old: 1 })).toBe(3)
  expect(await sum({ p_old: 1, p_new: 3 })).toBe(4)
  expect(await sum({ p_new: 3 })).toBe('PGRST202')
  expect(await sum({ p_old: 1, p_other: 1 })).toBe('PGRST202')
})

/** One child with a card and a piece, as the first version kept them. */
const firstClass = `
  with adult as (insert into auth.users (email) values ('t@example.org') returning id),
    teacher as (insert into public.profiles (id, role) select id, 'teacher' from adult returning id),
    class as (insert into public.classes (teacher_id, name, join_code)
      select id, '3A', 'ABCDEF' from teacher returning id),
    student as (insert into public.students (class_id, student_code)
      select id, 'a1' from class returning id),
    tablet as (insert into auth.users (is_anonymous) values (true) returning id),
    signed_in as (insert into app.student_logins select tablet.id, student.id from tablet, student),
    mistyped as (insert into app.tries (key, fails) select 'card:' || id, 4 from student),
    piece as (insert into app.piece_rows (student_id, id, title, file, editor)
      select id, 'p', 'Yağmur', '{}', '{}' from student)
  insert into app.cards select id, app.slow_hash('CARD22') from student`

it('lets the children of the first version in with their cards, to their pieces', async () => {
  const database = await openEmbedded()
  await database.run(platformScript())
  for (const { name, text } of migrationScripts().filter(({ name }) => name < '20261224'))
    await database.run(`${text}\ninsert into auth.migrations (name) values ('${name}');`)
  await database.run(firstClass)
  await migrate(database)

  const later = await startTestServer({ database })
  const card = { student_id: '', join_code: 'ABCDEF', student_code: 'a1', card: 'CARD22' }
  const child = await signInWithCard(later, card)
  const { body } = await child.ask('GET', '/rest/v1/pieces?select=title')
  expect(body).toEqual([{ title: 'Yağmur' }])
  await later.close()
})
