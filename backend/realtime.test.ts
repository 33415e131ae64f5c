import { afterAll, beforeAll, expect, it, vi } from 'vitest'
import { WebSocket } from 'ws'
import { openClass, type Person, signInWithCard, signUp, signUpTeacher } from './testClient'
import { startTestServer, type TestServer } from './testServer'
import { signToken } from './tokens'

interface Heard {
  event: string
  // biome-ignore lint/suspicious/noExplicitAny: tests look into frames of every shape.
  payload: any
}

/** A live lesson's socket that remembers what it heard. */
async function enter(server: TestServer, token: string, classId: string) {
  const address = server.address.replace('http', 'ws')
  const socket = new WebSocket(
    `${address}/realtime/v1/websocket?apikey=${server.publicKey}&vsn=1.0.0`,
  )
  const heard: Heard[] = []
  socket.on('message', (data) => heard.push(JSON.parse(String(data))))
  await new Promise((resolve) => socket.once('open', resolve))
  const topic = `realtime:ravelo-class-${classId}`
  const send = (event: string, payload: unknown) =>
    socket.send(JSON.stringify({ topic, event, payload, ref: '1' }))
  const schema = 'public'
  const filter = `class_id=eq.${classId}`
  send('phx_join', {
    config: {
      broadcast: { self: false },
      presence: { key: '', enabled: true },
      postgres_changes: [
        { event: 'INSERT', schema, table: 'activities', filter },
        { event: 'UPDATE', schema, table: 'activities', filter },
        { event: 'INSERT', schema, table: 'activity_results' },
      ],
    },
    access_token: token,
  })
  const next = (event: string, matches: (payload: Heard['payload']) => boolean = () => true) =>
    expect.poll(() => heard.some((it) => it.event === event && matches(it.payload))).toBe(true)
  return { socket, heard, send, next }
}

let server: TestServer
let teacher: Person
let children: Person[]
let classId: string
let otherClassId: string

beforeAll(async () => {
  server = await startTestServer()
  teacher = await signUpTeacher(server, 'a@example.org')
  const opened = await openClass(teacher, 'AAAAAA', ['a1', 'a2'])
  const other = await openClass(await signUpTeacher(server, 'b@example.org'), 'BBBBBB', ['b1'])
  classId = opened.id
  otherClassId = other.id
  children = await Promise.all(
    [...opened.cards, ...other.cards].map((card) => signInWithCard(server, card)),
  )
})
afterAll(() => server.close())

const publish = async (class_id = classId) =>
  (
    await teacher.ask(
      'POST',
      '/rest/v1/activities',
      { class_id, kind: 'home_game', payload: { rounds: 2 } },
      'return=representation',
    )
  ).body[0].id as string

it('carries a lesson between a teacher and the children of her class', async () => {
  const [desk, one, two] = await Promise.all(
    [teacher, children[0]!, children[1]!].map(({ token }) => enter(server, token, classId)),
  )
  await Promise.all(
    [desk, one, two].map((it) => it!.next('system', ({ status }) => status === 'ok')),
  )
  one!.send('presence', { type: 'presence', event: 'track', payload: { studentCode: 'a1' } })
  // Nothing else that a child tells of itself reaches the others.
  const isAlone = (meta: object) => Object.keys(meta).join() === 'phx_ref'
  await desk!.next(
    'presence_diff',
    ({ joins }) => joins.a1?.metas.length === 1 && joins.a1.metas.every(isAlone),
  )

  const id = await publish()
  await one!.next('postgres_changes', ({ data }) => data.record.id === id && data.type === 'INSERT')
  const studentId = (await children[0]!.ask('GET', '/rest/v1/students?select=id')).body[0].id
  const result = { activity_id: id, student_id: studentId, payload: { percents: [100, null] } }
  await children[0]!.ask('POST', '/rest/v1/activity_results', result)
  await desk!.next('postgres_changes', ({ data }) => data.record.payload?.studentCode === 'a1')

  const closing = { closed_at: new Date() }
  await teacher.ask('PATCH', `/rest/v1/activities?id=eq.${id}`, closing)
  await two!.next('postgres_changes', ({ data }) => data.type === 'UPDATE' && data.record.closed_at)
  expect(two!.heard.some(({ payload }) => payload.data?.table === 'activity_results')).toBe(false)

  one!.socket.close()
  await desk!.next('presence_diff', ({ leaves }) => leaves.a1?.metas.length === 1)
  desk!.socket.close()
  two!.socket.close()
})

it('loses nothing when a whole class answers at once', async () => {
  const codes = Array.from({ length: 30 }, (_, index) => `c${index}`)
  const { id, cards } = await openClass(teacher, 'CCCCCC', codes)
  const pupils = await Promise.all(cards.map((card) => signInWithCard(server, card)))
  const desk = await enter(server, teacher.token, id)
  const tablets = await Promise.all(pupils.map(({ token }) => enter(server, token, id)))
  await Promise.all([desk, ...tablets].map((it) => it.next('system')))
  const activity = await publish(id)
  await Promise.all(
    tablets.map(async (tablet, index) => {
      await tablet.next('postgres_changes', ({ data }) => data.record.id === activity)
      const student_id = cards[index]!.student_id
      const result = { activity_id: activity, student_id, payload: { percents: [index] } }
      await pupils[index]!.ask('POST', '/rest/v1/activity_results', result)
    }),
  )
  const answered = () =>
    desk.heard.flatMap(({ payload }) => payload.data?.record.payload.studentCode ?? []).sort()
  await expect.poll(answered).toEqual(codes.sort())
  for (const { socket } of [desk, ...tablets]) socket.close()
})

it('lets nobody into the lesson of another class', async () => {
  for (const token of [children[2]!.token, (await signUp(server)).token, 'nonsense']) {
    const guest = await enter(server, token, classId)
    await guest.next('phx_reply', ({ status }) => status === 'error')
    await publish()
    guest.send('heartbeat', {})
    await guest.next('phx_reply', ({ status }) => status === 'ok')
    expect(guest.heard.map(({ event }) => event)).toEqual(['phx_reply', 'phx_reply'])
    guest.socket.close()
  }
})

it('ends a connection that came while the database failed, so that it tries again', async () => {
  vi.spyOn(server.database, 'transaction').mockRejectedValueOnce(new Error('no disk'))
  const { socket } = await enter(server, teacher.token, classId)
  await expect.poll(() => socket.readyState).toBe(socket.CLOSED)
})

// The embedded database has no connection that could break.
it.runIf(process.env.DATABASE_URL)(
  'goes on when its connection to the database breaks during a request',
  async () => {
    const request = server.database.transaction((query) => query('select pg_sleep(60)'))
    const refused = expect(request).rejects.toThrow()
    const breakIt = () =>
      server.database.transaction((query) =>
        query(`select pg_terminate_backend(pid) from pg_stat_activity
          where datname = current_database() and query = 'select pg_sleep(60)'`),
      )
    await expect.poll(async () => (await breakIt()).length).toBe(1)
    await refused
    expect((await teacher.ask('GET', '/rest/v1/classes')).status).toBe(200)
  },
)

it('lets in the next one after a message that is nested too deep to pass on', async () => {
  const child = await enter(server, children[0]!.token, classId)
  await child.next('system')
  const nested = `${'['.repeat(9000)}${']'.repeat(9000)}`
  const topic = `realtime:ravelo-class-${classId}`
  child.socket.send(
    `{"topic":"${topic}","event":"presence","payload":{"event":"track","payload":{"x":${nested}}}}`,
  )
  child.send('heartbeat', {})
  await child.next('phx_reply', ({ response }) => !response.postgres_changes)
  const desk = await enter(server, teacher.token, classId)
  await desk.next('system', ({ status }) => status === 'ok')
  for (const { socket } of [child, desk]) socket.close()
})

it('answers a flood of messages slowly, even if all of it arrives at once', async () => {
  const flood = await enter(server, 'nonsense', classId)
  await flood.next('phx_reply')
  const begin = performance.now()
  for (let sent = 0; sent < 50; sent++) flood.send('heartbeat', {})
  await expect.poll(() => flood.heard.length).toBe(51)
  expect(performance.now() - begin).toBeGreaterThan(900)
  flood.socket.close()
})

it('ends a channel with its token, unless a new one comes in time', async () => {
  const [, claims = ''] = teacher.token.split('.')
  const known = JSON.parse(Buffer.from(claims, 'base64url').toString())
  // Long enough to enter with it on a busy machine.
  const exp = Math.ceil(Date.now() / 1000) + 4
  const short = signToken({ ...known, exp }, server.secret)
  const [ending, renewed] = [
    await enter(server, short, classId),
    await enter(server, short, classId),
  ]
  renewed.send('access_token', { access_token: teacher.token })
  await expect.poll(() => ending.heard.at(-1)?.event).toBe('phx_close')
  expect(renewed.heard.at(-1)?.event).toBe('system')
  ending.send('phx_leave', {})
  await ending.next('phx_reply', ({ status }) => status === 'error')
  ending.socket.close()
  renewed.socket.close()
})

it('lets in whoever has a token from before the clock was set back', async () => {
  const [, claims = ''] = teacher.token.split('.')
  const known = JSON.parse(Buffer.from(claims, 'base64url').toString())
  const early = signToken({ ...known, exp: known.exp + 31_536_000 }, server.secret)
  const { socket, send, next } = await enter(server, early, classId)
  await next('system')
  send('presence', { event: 'track' })
  await next('presence_diff')
  socket.close()
})

it('ends the channels of a lost card once its child has signed in with a newer one', async () => {
  const { id, cards } = await openClass(teacher, 'DDDDDD', ['d1', 'd2'])
  const [finder, other] = await Promise.all(cards.map((card) => signInWithCard(server, card)))
  const [lost, kept] = [
    await enter(server, finder!.token, id),
    await enter(server, other!.token, id),
  ]
  await Promise.all([lost.next('system'), kept.next('system')])
  const studentIds = cards.map(({ student_id }) => student_id)
  const issued = await teacher.ask('POST', '/functions/v1/issue-cards', { studentIds })
  await signInWithCard(server, issued.body.cards[0])
  await lost.next('phx_close')
  const again = await enter(server, finder!.token, id)
  await again.next('phx_reply', ({ status }) => status === 'error')
  expect(kept.heard.at(-1)?.event).toBe('system')
  for (const { socket } of [lost, kept, again]) socket.close()
})

it('tells of a change only those who may read the row', async () => {
  const everybody = [teacher, ...children]
  const ids = everybody.map(({ id }) => id)
  await publish()
  const readers = await server.database.transaction((query) =>
    query('select app.readers($1, null, $2) as own, app.readers($3, null, $2) as other', [
      ...[classId, ids, otherClassId],
    ]),
  )
  const reading = []
  for (const person of everybody) {
    const { body } = await person.ask('GET', `/rest/v1/activities?class_id=eq.${classId}`)
    if (body.length > 0) reading.push(person.id)
  }
  expect((readers[0]!.own as string[]).sort()).toEqual(reading.sort())
  expect(readers[0]!.other).toEqual([children[2]!.id])
})
