import { once } from 'node:events'
import { request } from 'node:http'
import { pickRandom, seededRandom } from '@tuvo/kiremo'
import { afterAll, beforeAll, expect, it } from 'vitest'
import { startServer } from './server'
import { openClass, type Person, signInWithCard, signUpTeacher } from './testClient'
import { startTestServer, type TestServer } from './testServer'

const SECRET = 'Only-for-class-A'
let server: TestServer
let victim: Person
let attacker: Person
let theirs: string[]

beforeAll(async () => {
  server = await startTestServer()
  const [one, two] = await Promise.all(
    ['a@example.org', 'b@example.org'].map((email) => signUpTeacher(server, email)),
  )
  const classA = await openClass(one!, 'AAAAAA', ['a1'])
  const classB = await openClass(two!, 'BBBBBB', ['b1'])
  victim = await signInWithCard(server, classA.cards[0]!)
  attacker = await signInWithCard(server, classB.cards[0]!)
  theirs = [classA.id, classA.cards[0]!.student_id, victim.id]
  const student_id = classA.cards[0]!.student_id
  const piece = { id: 'ders-h03', student_id, title: SECRET, file: { SECRET }, editor: {} }
  await victim.ask('POST', '/rest/v1/pieces', piece)
})
afterAll(() => server.close())

interface Attack {
  method: string
  path: string
  headers: Record<string, string>
  body: string
}

/** Sends the path as it is: nothing tidies it on the way. */
function send({ method, path, headers, body }: Attack): Promise<{ status: number; text: string }> {
  const { hostname, port } = new URL(server.address)
  const framed = { ...headers, 'content-length': Buffer.byteLength(body) }
  return new Promise((resolve, reject) => {
    const asked = request({ hostname, port, method, path, headers: framed }, async (answer) => {
      let text = ''
      for await (const part of answer.setEncoding('utf8')) text += part
      resolve({ status: answer.statusCode ?? 0, text })
    })
    asked.on('error', reject)
    asked.end(body)
  })
}

const services = ['/rest/v1/', '/rest/v1/rpc/', '/functions/v1/', '/auth/v1/', '/tuvo', '/']
const names = [
  ...['pieces', 'students', 'classes', 'homework', 'activity_results', 'profiles', 'piece_rows'],
  ...['app.piece_rows', 'auth.users', 'pg_shadow', 'pieces;drop table classes', 'rpc/tidy'],
  ...['new_invite', 'fn_export_my_data', 'yol_progress_merge', 'link_student_pin', 'pg_sleep'],
  ...['export-my-data', 'student-login', 'tuvo-cocuk-al', 'signup', 'token', 'user', 'verify'],
  ...['../../etc/passwd', '%2e%2e/%2e%2e/etc/passwd', '%', '%00', '%ff', '__proto__', ''],
]
const columns = [
  ...['id', 'student_id', 'class_id', 'title', 'file', 'revision', 'select', 'order', 'limit'],
  ...[
    'on_conflict',
    'grant_type',
    'redirect_to',
    'constructor',
    'id"',
    'id;--',
    "id')",
    '',
    'xmin',
  ],
]
const values = [
  ...['eq.1', 'eq.', 'in.(1,2)', 'in.()', 'not.is.null', 'is.null', 'gt.0', 'or.(id.eq.1)', '*'],
  ...[
    "eq.' or 1=1--",
    'eq.%00',
    'eq.%F0%9F%98%80',
    'id.asc',
    'id.asc;select 1',
    '-1',
    '1e9',
    'NaN',
  ],
  ...['id,(select secret)', 'password', 'refresh_token', `eq.${'9'.repeat(400)}`, 'eq.99999999999'],
]
const bodies = [
  ...['', '{', 'null', '[]', '[null]', '[[]]', '{}', '"text"', '1e999', '{"p":{}}', '{"p":null}'],
  ...['{"id":null}', '{"__proto__":{"x":1}}', '{"title":"\\u0000"}', '{"file":"\\ud800"}'],
  ...['{"p_completed":[null],"p_pending":null}', '{"p_join_code":{},"p_pin":[]}', '\u0000\u0001'],
  ...['{"email":{},"password":[]}', '{"refresh_token":"x.y"}', '{"studentId":"x","scope":1}'],
  ...['{"joinCode":[],"studentCode":{},"card":1}', '{"kod":{"a":1}}', '{"data":{}}'],
  '['.repeat(50_000),
  `{"id":"x","title":"x","editor":{},"file":${'['.repeat(20_000)}${']'.repeat(20_000)}}`,
]

it('answers a hostile client with errors, never with a stack trace or the row of another', async () => {
  const random = seededRandom(7)
  const pick = <Item>(list: readonly Item[]) => pickRandom(random, list)
  const makeAttack = (): Attack => {
    const query = Array.from({ length: Math.floor(random() * 4) }, () => {
      const value = random() < 0.3 ? `eq.${pick(theirs)}` : pick(values)
      return `${encodeURIComponent(pick(columns))}=${value.replaceAll(' ', '%20')}`
    })
    const token = pick([
      attacker.token,
      attacker.token,
      attacker.token,
      '',
      'x.y.z',
      'a'.repeat(9000),
    ])
    const row = `{"id":"x","student_id":"${pick(theirs)}","title":"x","file":{},"editor":{}}`
    return {
      method: pick(['GET', 'GET', 'POST', 'POST', 'PATCH', 'DELETE', 'PUT', 'HEAD', 'OPTIONS']),
      path: `${pick(services)}${pick(names)}?${query.join('&')}`.replaceAll(' ', '%20'),
      headers: {
        apikey: random() < 0.95 ? server.publicKey : 'wrong',
        ...(token
          ? { authorization: `${pick(['Bearer ', 'Bearer ', 'Basic ', ''])}${token}` }
          : {}),
        prefer: pick(['return=representation', 'return=minimal', 'nonsense']),
      },
      body: random() < 0.3 ? row : pick(bodies),
    }
  }
  const attack = async () => {
    for (let index = 0; index < 250; index++) {
      const sent = makeAttack()
      const { status, text } = await send(sent)
      const about = `${sent.method} ${sent.path} ${sent.body.slice(0, 80)}: ${status} ${text}`
      expect(status, about).toBeLessThan(500)
      expect(text, about).not.toMatch(/\n\s+at |node_modules|Only-for-class-A/)
    }
  }
  await Promise.all(Array.from({ length: 8 }, attack))

  const { body } = await victim.ask('GET', '/rest/v1/pieces?select=id,title,revision')
  expect(body).toEqual([{ id: 'ders-h03', title: SECRET, revision: 1 }])
})

it('refuses a body that is too large or nested too deep, and lives on', async () => {
  const headers = { apikey: server.publicKey, authorization: `Bearer ${attacker.token}` }
  const post = (body: string) =>
    send({ method: 'POST', path: '/rest/v1/pieces', headers, body }).catch(
      (error: { code: string }) => ({ status: error.code }),
    )
  expect([413, 'ECONNRESET', 'EPIPE']).toContain((await post('x'.repeat(4_000_000))).status)
  const [own] = (await attacker.ask('GET', '/rest/v1/students?select=id')).body
  const file = `${'['.repeat(6000)}${']'.repeat(6000)}`
  const deep = `{"id":"x","student_id":"${own.id}","title":"x","editor":{},"file":${file}}`
  expect((await post(deep)).status).toBe(400)
  expect((await attacker.ask('GET', '/rest/v1/pieces?select=id')).body).toEqual([])
})

it('refuses what would hold up everybody else', async () => {
  const [{ id: student_id }] = (await attacker.ask('GET', '/rest/v1/students?select=id')).body
  const post = async (path: string, body: object) =>
    (await attacker.ask('POST', `/rest/v1/${path}`, body)).status
  const weeks = { p_completed: Array(100_000).fill(1), p_pending: [] }
  expect(await post('rpc/yol_progress_merge', weeks)).toBe(413)
  const columns = Array(1000).fill('id').join()
  expect((await attacker.ask('GET', `/rest/v1/pieces?select=${columns}`)).status).toBe(400)

  const pieces = (start: number, count: number, file = {}) =>
    Array.from({ length: count }, (_, index) => ({
      ...{ id: `${start + index}`, student_id, title: 'x', file, editor: {} },
    }))
  expect(await post('pieces', pieces(0, 501))).toBe(413)
  for (const start of [0, 500]) expect(await post('pieces', pieces(start, 500))).toBe(201)
  expect(await post('pieces', pieces(1000, 1))).toBe(400)
  expect((await attacker.ask('DELETE', '/rest/v1/pieces?id=not.is.null')).status).toBe(204)
  const long = { text: 'a'.repeat(1_000_000) }
  for (let start = 0; start < 19; start++)
    expect(await post('pieces', pieces(start, 1, long))).toBe(201)
  expect(await post('pieces', pieces(19, 1, long))).toBe(400)
})

it('tells the window that the disk is full, and nothing of uploads that end in the middle', async () => {
  const said: string[] = []
  const keys = { secret: server.secret, publicKey: server.publicKey }
  const database = { ...server.database, hasRoom: () => false, close: async () => {} }
  const full = await startServer({ database, keys, port: 0, say: (line) => said.push(line) })
  const headers = { apikey: server.publicKey, 'content-length': 1000 }
  const upload = request(`${full.address}/auth/v1/signup`, { method: 'POST', headers })
  upload.on('error', () => {})
  upload.write('{', () => upload.destroy())
  await new Promise((resolve) => upload.on('close', resolve))
  const newGuest = { method: 'POST', headers: { apikey: server.publicKey }, body: '{}' }
  expect((await fetch(`${full.address}/auth/v1/signup`, newGuest)).status).toBe(500)
  expect(said).toEqual(['A request failed: the disk is full'])
  await full.close()
})

it('takes what a child sends while a script wants all of the memory', async () => {
  const [{ id: student_id }] = (await victim.ask('GET', '/rest/v1/students?select=id')).body
  const file = { text: 'a'.repeat(1_000_000) }
  const piece = JSON.stringify({ id: 'long', student_id, title: 'x', file, editor: {} })
  const begin = (localAddress: string, length: number) => {
    const headers = { apikey: server.publicKey, authorization: `Bearer ${victim.token}` }
    const sent = request(`${server.address}/rest/v1/pieces`, {
      ...{ method: 'POST', agent: false, localAddress },
      headers: { ...headers, 'content-length': length },
    })
    return sent.on('error', () => {})
  }
  const child = begin('127.0.0.1', piece.length)
  child.write(piece.slice(0, -1))
  const script = Array.from({ length: 80 }, () => begin('127.0.0.2', 2_900_000))
  const refused = new Promise((resolve) => {
    for (const sent of script) sent.on('close', resolve)
  })
  for (const sent of script) sent.write(Buffer.alloc(2_800_000))
  await refused
  child.end(piece.slice(-1))
  const [answer] = await once(child, 'response')
  expect(answer.statusCode).toBe(201)
  for (const sent of script) sent.destroy()
})

// A PostgreSQL server holds its own memory.
it.skipIf(process.env.DATABASE_URL)(
  'makes long answers one by one, as a hundred would fill the memory',
  async () => {
    let turn = 0
    let counting = setImmediate(function count() {
      turn += 1
      counting = setImmediate(count)
    })
    const ask = async () => {
      await server.database.transaction((query) => query(`select repeat('a', 200000)`))
      return turn
    }
    const turns = await Promise.all(Array.from({ length: 5 }, ask))
    clearImmediate(counting)
    expect(new Set(turns).size).toBe(5)
  },
)
