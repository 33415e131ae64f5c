import { expect, it, vi } from 'vitest'
import type { CloudSession } from '../session'
import { createBackendClient } from '.'
import { failure } from './failure'

it.each([
  [400, { error: 'not_parent' }, 'forbidden'],
  [404, { error: 'forbidden', code: 'PGRST202' }, 'unavailable'],
  [403, { code: '42501' }, 'forbidden'],
  [400, { error: 'anything else' }, 'bad_request'],
  [409, '<html>', 'conflict'],
  [422, '', 'bad_request'],
  [503, '', 'server'],
])('a refusal with status %d and the body %j means %s', async (status, body, code) => {
  const text = typeof body === 'string' ? body : JSON.stringify(body)
  expect(await failure(new Response(text, { status }))).toMatchObject({ code })
})

it('says how long to wait', async () => {
  const locked = Response.json({ error: 'locked', retryAfterSeconds: 60 }, { status: 429 })
  expect(await failure(locked)).toMatchObject({ code: 'locked', retryAfterSeconds: 60 })
})

let now = 1_000_000
const child = (userId: string, lifetime: number): CloudSession => ({
  accessToken: `token of ${userId}`,
  refreshToken: `refresh of ${userId}`,
  expiresAt: now + lifetime,
  userId,
  isAnonymous: true,
  role: 'student',
  student: null,
})

it.each<[how: string, fetchImpl: typeof fetch]>([
  [
    'without a word',
    (_, { signal } = {}) =>
      new Promise((_, reject) => signal?.addEventListener('abort', () => reject(signal.reason))),
  ],
  [
    'in the middle of an answer',
    async () => new Response(new ReadableStream({ start: (body) => body.error(new TypeError()) })),
  ],
])('gives up a connection that dies %s', async (_, fetchImpl) => {
  vi.useFakeTimers()
  const client = createBackendClient({
    config: { url: 'https://base.example', anonKey: 'public-key' },
    store: { load: async () => child('a', 3_600_000), save: async () => {} },
    fetchImpl,
    now: () => now,
  })
  await client.restore()
  const lost = expect(client.myHomework()).rejects.toMatchObject({ code: 'offline' })
  await vi.advanceTimersByTimeAsync(15_000)
  await lost
  vi.useRealTimers()
})

/** A client whose requests stay unanswered until the test answers them. */
function clientWith(stored: CloudSession | null) {
  const asked: {
    path: string
    token: string
    sent: unknown
    answer: (body: unknown, status?: number) => void
  }[] = []
  const save = vi.fn(async (session: CloudSession | null) => {
    stored = session
  })
  const client = createBackendClient({
    config: { url: 'https://base.example', anonKey: 'public-key' },
    store: { load: async () => stored, save },
    fetchImpl: (address, request = {}) =>
      new Promise((resolve) => {
        const { authorization = '' } = request.headers as Record<string, string>
        asked.push({
          path: String(address).replace('https://base.example', ''),
          token: authorization.replace('Bearer ', ''),
          sent: request.body && JSON.parse(String(request.body)),
          answer: (body, status = 200) => resolve(Response.json(body, { status })),
        })
      }),
    now: () => now,
  })
  const next = (path: string) =>
    vi.waitFor(() => {
      const index = asked.findIndex((request) => request.path.startsWith(path))
      expect(index, path).toBeGreaterThanOrEqual(0)
      return asked.splice(index, 1)[0]!
    })
  return { client, asked, next, save, stored: () => stored }
}

const tokensOf = (userId: string) => ({
  access_token: `new token of ${userId}`,
  refresh_token: 'next',
  expires_in: 3600,
  user: { id: userId, is_anonymous: true },
})

it('renews a session that ends soon once for all who ask', async () => {
  const { client, asked, next } = clientWith(child('a', 30_001))
  expect(await client.restore()).toMatchObject({ userId: 'a' })
  expect(asked).toEqual([])
  now += 1
  const answers = [client.myHomework(), client.listClasses()]
  ;(await next('/auth/v1/token')).answer(tokensOf('a'))
  for (const path of ['/rest/v1/homework', '/rest/v1/classes']) {
    const request = await next(path)
    expect(client.getSession()).toMatchObject({ refreshToken: 'next', role: 'student' })
    expect(request.token).toBe('new token of a')
    request.answer([])
  }
  expect(await Promise.all(answers)).toEqual([[], []])
  expect(asked).toEqual([])
})

it('waits for a class that is being opened before it lists the classes, even if it is refused', async () => {
  const { client, asked, next } = clientWith({ ...child('a', 3_600_000), role: 'teacher' })
  await client.restore()
  for (const status of [201, 403]) {
    const opening = client.createClass('2-A').catch(() => {})
    const listed = client.listClasses()
    const request = await next('/rest/v1/classes')
    expect([request.sent, asked]).toEqual([expect.objectContaining({ name: '2-A' }), []])
    request.answer([], status)
    ;(await next('/rest/v1/classes?')).answer([])
    expect(await listed).toEqual([])
    await opening
  }
})

it.each([
  ['a failing server', new Response('<h1>Bad gateway</h1>', { status: 502 })],
  [
    'the sign-in page of a Wi-Fi',
    new Response('<html>', { headers: { 'content-type': 'text/html' } }),
  ],
  [
    'a Wi-Fi that refuses',
    new Response('<html>', {
      status: 401,
      headers: { 'content-type': 'text/html; charset=utf-8' },
    }),
  ],
])('stays signed in after %s', async (_, answer) => {
  const ended = child('a', 0)
  const save = vi.fn()
  const client = createBackendClient({
    config: { url: 'https://base.example', anonKey: 'public-key' },
    store: { load: async () => ended, save },
    fetchImpl: async () => answer,
    now: () => now,
  })
  expect(await client.restore()).toEqual(ended)
  await expect(client.isSignInKnown()).rejects.toThrow()
  expect(save).not.toHaveBeenCalled()
})

it('renews a session with what another window has stored last', async () => {
  const { client, next, save } = clientWith(child('a', 3_600_000))
  await client.restore()
  await save({ ...child('a', 7_200_000), refreshToken: 'latest' })
  now += 7_200_000
  const answer = client.myHomework()
  const renewal = await next('/auth/v1/token')
  expect(renewal.sent).toEqual({ refresh_token: 'latest' })
  renewal.answer(tokensOf('a'))
  ;(await next('/rest/v1/homework')).answer([])
  expect(await answer).toEqual([])
})

it("doesn't let late answers for the last child change the sign-in of the next one", async () => {
  const { client, asked, next, stored } = clientWith(child('a', 30_001))
  await client.restore()
  const signIn = client.signIn('teacher@example.org', 'a long password')
  ;(await next('/auth/v1/token')).answer(tokensOf('b'))
  const lateRole = await next('/rest/v1/profiles')
  void client.signOut()
  const child2 = client.signInStudent('ABC234', 'a2', 'CARD22')
  ;(await next('/auth/v1/signup')).answer(tokensOf('c'))
  const details = { student_id: 's', student_code: 'a2', class_id: 'c', class_name: '3A' }
  ;(await next('/functions/v1/student-login')).answer({ ...details, level: '', region: '' })
  await child2
  lateRole.answer([{ role: 'teacher' }])
  await expect(signIn).rejects.toMatchObject({ code: 'unauthorized' })
  expect(client.getSession()).toMatchObject({ userId: 'c', role: 'student' })
  expect(stored()).toEqual(client.getSession())
  const ended = asked.map(({ path, token }) => [path, token])
  expect(ended).toEqual([
    ['/auth/v1/logout', 'token of a'],
    ['/auth/v1/logout', 'new token of b'],
  ])
})

it.each([
  ['nobody', () => null],
  ['the last one', () => child('a', 3_600_000)],
])('leaves %s signed in where the next one’s role could not be learned', async (_, stayed) => {
  const last = stayed()
  const { client, next, stored } = clientWith(last)
  await client.restore()
  const refused = expect(client.signIn('teacher@example.org', 'a long password')).rejects
  ;(await next('/auth/v1/token')).answer(tokensOf('t'))
  ;(await next('/rest/v1/profiles')).answer({}, 503)
  await refused.toMatchObject({ code: 'server' })
  expect((await next('/auth/v1/logout')).token).toBe('new token of t')
  expect([client.getSession(), stored()]).toEqual([last, last])
})

it('tells a sign-in that the backend has ended from a token that a wrong clock took for good', async () => {
  const { client, next } = clientWith(child('a', 3_600_000))
  await client.restore()
  const isKnown = client.isSignInKnown()
  ;(await next('/auth/v1/user')).answer({}, 401)
  ;(await next('/auth/v1/token')).answer(tokensOf('a'))
  expect(await isKnown).toBe(true)
  expect(client.getSession()).toMatchObject({ accessToken: 'new token of a' })

  const isStillKnown = client.isSignInKnown()
  ;(await next('/auth/v1/user')).answer({}, 401)
  ;(await next('/auth/v1/token')).answer({}, 400)
  expect(await isStillKnown).toBe(false)
})

it('restores the sign-in before it says whether the backend knows it', async () => {
  const { client, next, stored } = clientWith(child('a', 3_600_000))
  const isKnown = client.isSignInKnown()
  ;(await next('/auth/v1/user')).answer({ id: 'a' })
  expect(await isKnown).toBe(true)
  void client.signOut()
  expect([await client.isSignInKnown(), stored()]).toEqual([false, null])
})

it('asks the backend whether it knows a sign-in, even if another window has just renewed it', async () => {
  const { client, next, save } = clientWith(child('a', 3_600_000))
  await client.restore()
  await save({ ...child('a', 7_200_000), refreshToken: 'latest' })
  const isKnown = client.isSignInKnown()
  ;(await next('/auth/v1/user')).answer({}, 401)
  const renewal = await next('/auth/v1/token')
  expect(renewal.sent).toEqual({ refresh_token: 'latest' })
  renewal.answer({}, 400)
  expect(await isKnown).toBe(false)
})

it('asks once more with a new token where a clock has jumped, and never for the next child', async () => {
  const { client, asked, next } = clientWith(child('a', 3_600_000))
  await client.restore()
  const answers = [client.myHomework(), client.listClasses()]
  for (const path of ['/rest/v1/homework', '/rest/v1/classes']) (await next(path)).answer({}, 401)
  ;(await next('/auth/v1/token')).answer(tokensOf('a'))
  for (const path of ['/rest/v1/homework', '/rest/v1/classes']) {
    const again = await next(path)
    expect(again.token).toBe('new token of a')
    again.answer([])
  }
  expect(await Promise.all(answers)).toEqual([[], []])

  const late = client.myHomework()
  const request = await next('/rest/v1/homework')
  void client.signOut()
  ;(await next('/auth/v1/logout')).answer({})
  request.answer({}, 401)
  await expect(late).rejects.toMatchObject({ code: 'unauthorized' })
  expect(asked).toEqual([])
})
