import { readZip } from '@tuvo/kiremo'
import { afterAll, beforeAll, describe, expect, it } from 'vitest'
import { forward } from '../supabase/functions/_shared/forward'
import {
  type Card,
  nobody,
  openClass,
  PASSWORD,
  type Person,
  signInWithCard,
  signUp,
  signUpTeacher,
} from './testClient'
import { startTestServer, type TestServer } from './testServer'

let server: TestServer
let teacher: Person
let classId: string
let cards: Card[]
let child: Person
const said: string[] = []

beforeAll(async () => {
  server = await startTestServer({ say: (line) => said.push(line) })
  teacher = await signUpTeacher(server, 'ogretmen@example.org')
  const opened = await openClass(teacher, 'ABCDEF', ['a1', 'a2', 'a3'])
  classId = opened.id
  cards = opened.cards
  child = await signInWithCard(server, cards[0]!)
})
afterAll(() => server.close())

const call = async (who: Person, name: string, sent: object = {}) =>
  (await who.ask('POST', `/rest/v1/rpc/${name}`, sent)).body
const invoke = (who: Person, name: string, sent: object) =>
  who.ask('POST', `/functions/v1/${name}`, sent)

/** Lets time pass for everything that waits. */
const letPass = (interval: string) =>
  server.database.run(`
    update app.tries set last_at = last_at - interval '${interval}';
    update app.parent_links set expires_at = expires_at - interval '${interval}'`)

it('lets a teacher read what a child of her class saves', async () => {
  const other = await signInWithCard(server, cards[2]!)
  const piece = {
    id: 'ders-h03',
    student_id: cards[2]!.student_id,
    title: 'Yağmur',
    file: { later: 1, earlier: 1.5 },
    editor: {},
  }
  const saved = await other.ask('POST', '/rest/v1/pieces', piece, 'return=representation')
  expect(saved).toMatchObject({ status: 201, body: [{ id: 'ders-h03', revision: 1 }] })
  const path = `/rest/v1/pieces?select=*&student_id=eq.${cards[2]!.student_id}`
  const [read] = (await teacher.ask('GET', path)).body
  expect(JSON.stringify(read.file)).toBe(JSON.stringify(piece.file))
})

describe('sessions', () => {
  const refresh = async (token: string) =>
    nobody(server).ask('POST', '/auth/v1/token?grant_type=refresh_token', { refresh_token: token })

  it('gives the same successor again until that one is used, then ends the session', async () => {
    const { refreshToken } = await signUp(server)
    const second = (await refresh(refreshToken)).body.refresh_token
    expect((await refresh(refreshToken)).body.refresh_token).toBe(second)
    const third = (await refresh(second)).body.refresh_token
    expect((await refresh(refreshToken)).status).toBe(400)
    expect((await refresh(third)).status).toBe(400)
  })

  it('looks at no more than twenty wrong passwords, however many come at once', async () => {
    await signUp(server, 'kilit@example.org')
    const signIn = async (password: string) =>
      (
        await nobody(server).ask('POST', '/auth/v1/token?grant_type=password', {
          email: 'Kilit@example.org',
          password,
        })
      ).status
    const wrong = await Promise.all(Array.from({ length: 22 }, () => signIn('yanlış bir parola')))
    expect(wrong.sort()).toEqual([...Array(20).fill(400), 429, 429])
    expect(await signIn(PASSWORD)).toBe(429)
    await letPass('5 minutes')
    expect(await signIn(PASSWORD)).toBe(200)
  })

  it('ends a session with the sign-out', async () => {
    const guest = await signUp(server)
    expect((await guest.ask('POST', '/auth/v1/logout')).status).toBe(204)
    expect((await guest.ask('GET', '/auth/v1/user')).status).toBe(401)
    expect((await refresh(guest.refreshToken)).status).toBe(400)
  })

  it('signs in once by the link that the window shows', async () => {
    const ask = (email: string, address: string) =>
      nobody(server).ask('POST', `/auth/v1/otp?redirect_to=${encodeURIComponent(address)}`, {
        email,
        create_user: false,
      })
    const here = `${server.address}/#giris`
    expect((await ask('ogretmen@example.org', 'https://evil.example/')).status).toBe(400)
    const before = said.length
    expect((await ask('unknown@example.org', here)).status).toBe(200)
    expect(said.length).toBe(before)
    expect((await ask('ogretmen@example.org', here)).status).toBe(200)
    const link = said.at(-1)?.split('\n')[1] ?? ''
    const followed = await fetch(link, { redirect: 'manual' })
    const fragment = followed.headers.get('location')?.split('#').at(-1)
    const token = new URLSearchParams(fragment).get('access_token')
    expect(token).toBeTruthy()
    const again = await fetch(link, { redirect: 'manual' })
    expect(again.headers.get('location')).toBe('/#giris')
  })
})

describe('codes', () => {
  it('lets a card hold until its child has signed in with a newer one, which ends all of the older', async () => {
    const { cards } = await openClass(teacher, 'KARTLA', ['k1', 'k2'])
    const [first, other] = cards as [Card, Card]
    const renew = async () =>
      (await invoke(teacher, 'issue-cards', { studentIds: cards.map((card) => card.student_id) }))
        .body.cards as [Card, Card]
    const enter = async (card: Card) => {
      const child = await signInWithCard(server, card)
      const look = () => child.ask('GET', '/rest/v1/students?select=student_code')
      return { ...child, isIn: async () => (await look()).body.length === 1, look }
    }
    const [, [third, otherThird]] = [await renew(), await renew()]
    const [tablet, lost, neighbour] = [await enter(first), await enter(first), await enter(other)]
    expect([await tablet.isIn(), await lost.isIn(), await neighbour.isIn()]).toEqual(
      Array(3).fill(true),
    )

    const renewed = await enter(third)
    expect(await renewed.isIn()).toBe(true)
    expect([(await tablet.look()).status, (await lost.look()).status]).toEqual([401, 401])
    const grant = { refresh_token: lost.refreshToken }
    const refreshed = nobody(server).ask('POST', '/auth/v1/token?grant_type=refresh_token', grant)
    expect((await refreshed).status).toBe(400)
    expect(await (await enter(first)).isIn()).toBe(false)
    expect([await neighbour.isIn(), await (await enter(other)).isIn()]).toEqual([true, true])
    expect(await (await enter(otherThird)).isIn()).toBe(true)
    expect(await (await enter(third)).isIn()).toBe(true)
    expect(await renewed.isIn()).toBe(true)
  })

  it('takes the codes of a card as a child copies them', async () => {
    const students = ['OGR-01', 'Ada', 'ADA']
    const { cards } = await openClass(teacher, 'TIKLOM', students)
    const enter = async (joinCode: string, studentCode: string, meant: string) => {
      const { card } = cards.find(({ student_code }) => student_code === meant)!
      const sent = { joinCode, studentCode, card: card.toLowerCase() }
      const { body } = await invoke(await signUp(server), 'student-login', sent)
      return body.student_code ?? body.error
    }
    const copies = [
      ['tıklom', 'OGR-01'],
      ['TİKLOM', 'ogr-01'],
      ['tiklom ', '0GR-O1'],
      ['T1KL0M', 'ogr oı'],
    ] as const
    for (const [joinCode, studentCode] of copies)
      expect(await enter(joinCode, studentCode, 'OGR-01'), joinCode).toBe('OGR-01')
    // The codes of two children may differ only in capital and small letters.
    for (const code of ['Ada', 'ADA']) expect(await enter('TIKLOM', code, code)).toBe(code)
    expect(await enter('TIKLOM', 'Ada', 'ADA')).toBe('invalid')
  })

  it('gives nobody a role or a child for a wrong, used or old code', async () => {
    const link = async () => {
      const sent = { action: 'create', studentId: cards[2]!.student_id }
      return (await invoke(teacher, 'parent-link', sent)).body.code as string
    }
    const [parent, other] = [await signUp(server, 'p@example.org'), await signUp(server, 'o@e.org')]
    const role = async (who: Person) => (await who.ask('GET', '/rest/v1/profiles?select=role')).body
    const join = (who: Person, linkCode: string) =>
      invoke(who, 'parent-signup', { locale: 'tr', linkCode })
    expect((await join(parent, 'WRONG')).body).toEqual({ error: 'invalid_link' })
    expect(await role(parent)).toEqual([])
    const code = await link()
    expect((await join(parent, ` ${code.toLowerCase()} `)).status).toBe(200)
    expect(await role(parent)).toEqual([{ role: 'parent' }])
    expect((await join(other, code)).body).toEqual({ error: 'invalid_link' })
    expect((await join(other, await link())).status).toBe(409)
    const old = await link()
    await letPass('7 days')
    expect((await join(parent, old)).body).toEqual({ error: 'invalid_link' })
  })
})

describe('the PIN of a teacher on a tablet', () => {
  const assign = (who: Person, p_pin: string, p_week = 4) =>
    call(who, 'assign_homework_pin', { p_pin, p_week, p_note: null })

  it('is refused for the first thing that is wrong', async () => {
    const reason = async (...input: Parameters<typeof assign>) => (await assign(...input)).reason
    expect(await reason(teacher, 'x')).toBe('not_student')
    expect(await reason(child, '123')).toBe('bad_request')
    expect(await reason(child, '1234', 17)).toBe('bad_request')
    expect(await reason(child, '1234')).toBe('no_pin')
    await call(teacher, 'set_teacher_pin', { p_pin: '4321' })
    for (let index = 0; index < 10; index++) expect(await reason(child, '1234')).toBe('invalid')
    const locked = await assign(child, '4321')
    expect(locked.reason).toBe('locked')
    expect(Math.abs(locked.retry_after_seconds - 3600)).toBeLessThan(60) // Time passes meanwhile.
    await letPass('1 hour')
    expect(await assign(child, '4321')).toEqual({ ok: true })
    await letPass('10 hours')
  })

  it('counts an unknown class code as a wrong PIN', async () => {
    const link = (p_join_code: string) =>
      call(child, 'link_student_pin', { p_join_code, p_pin: '4321' })
    expect(await link('ZZZZZZ')).toMatchObject({ ok: false, reason: 'invalid' })
    expect(await link('ABCDEF')).toMatchObject({ ok: true, status: 'already_yours' })
    const other = await signUpTeacher(server, 'diger@example.org')
    await openClass(other, 'GHJKLM', [])
    await call(other, 'set_teacher_pin', { p_pin: '4321' })
    expect(await link('GHJKLM')).toMatchObject({ ok: false, reason: 'in_other_class' })
  })
})

it('keeps finished homework and adds it anew when it is given again', async () => {
  const give = (p_note: string) =>
    call(teacher, 'assign_homework', {
      ...{ p_class: classId, p_students: [cards[0]!.student_id], p_week: 9 },
      ...{ p_note, p_due: '2026-05-04' },
    })
  const rows = async () => {
    const { body } = await child.ask('GET', '/rest/v1/homework?select=week,note,done_at&week=eq.9')
    return body.map((row: { note: string; done_at: string }) => [row.note, row.done_at !== null])
  }
  expect(await give('first')).toEqual({ count: 1 })
  await give('second')
  expect(await rows()).toEqual([['second', false]])
  await call(child, 'complete_homework', { p_week: 9 })
  await give('third')
  expect((await rows()).sort()).toEqual([
    ['second', true],
    ['third', false],
  ])
})

it('never brings finished homework back, in whatever order tablets speak', async () => {
  const merge = (p_completed: number[], p_pending: number[]) =>
    call(child, 'yol_progress_merge', { p_completed, p_pending })
  expect(await merge([1, 2], [2])).toEqual({ completed: [1, 2], pending: [2] })
  expect(await merge([1, 2, 3], [3])).toEqual({ completed: [1, 2, 3], pending: [3] })
  expect(await merge([1, 2], [2])).toEqual({ completed: [1, 2, 3], pending: [3] })
  expect(await merge([99, 0], [5])).toEqual({ completed: [1, 2, 3], pending: [3] })
})

it('answers the same through the functions of a hosted project', async () => {
  const asked = (who: Person, sent: object) => {
    const headers = { apikey: server.publicKey, authorization: `Bearer ${who.token}` }
    return new Request('http://project/', { method: 'POST', headers, body: JSON.stringify(sent) })
  }
  const sent = { studentIds: [cards[2]!.student_id] }
  for (const who of [nobody(server), child, teacher]) {
    const here = await invoke(who, 'issue-cards', sent)
    const there = await forward(server.address, 'fn_issue_cards', asked(who, sent))
    const body = await there.json()
    expect([there.status, Object.keys(body)]).toEqual([here.status, Object.keys(here.body)])
    if (here.status !== 200) expect(body).toEqual(here.body)
  }
})

it('lets a parent take everything away and delete it', async () => {
  const parent = await signUp(server, 'veli@example.org')
  const studentId = cards[0]!.student_id
  const { code } = (await invoke(teacher, 'parent-link', { action: 'create', studentId })).body
  await invoke(parent, 'parent-signup', { locale: 'tr', linkCode: code })
  const piece = { student_id: studentId, title: 'Aynı/ad', file: { b: 1, a: 2 }, editor: {} }
  for (const id of ['one', 'two']) await child.ask('POST', '/rest/v1/pieces', { ...piece, id })

  const answer = await fetch(`${server.address}/functions/v1/export-my-data`, {
    method: 'POST',
    headers: { apikey: server.publicKey, authorization: `Bearer ${parent.token}` },
    body: JSON.stringify({ scope: 'child', studentId }),
  })
  const archive = readZip(new Uint8Array(await answer.arrayBuffer()))
  const files = archive.ok ? archive.value : []
  expect(files.map(({ name }) => name)).toEqual([
    'veriler.json',
    '001_Aynıad.kiremo.json',
    '002_Aynıad.kiremo.json',
  ])
  expect(new TextDecoder().decode(files[1]?.data)).toBe('{"b":1,"a":2}')

  expect((await invoke(parent, 'delete-child', { studentId })).status).toBe(200)
  expect((await child.ask('GET', '/auth/v1/user')).status).toBe(401)
  const left = await server.database.transaction(async (query) => {
    const tables = await query(
      `select format('%I.%I', nspname, relname) as name
        from pg_class join pg_namespace on pg_namespace.oid = relnamespace
        where relkind = 'r' and nspname in ('public', 'app', 'auth')`,
    )
    const holding: unknown[] = []
    for (const { name } of tables) {
      const rows = await query(`select 1 from ${name} kept where kept::text like $1`, [
        `%${studentId}%`,
      ])
      if (rows.length > 0) holding.push(name)
    }
    return holding
  })
  expect(left).toEqual([])
})
