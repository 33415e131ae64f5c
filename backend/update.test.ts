import { afterAll, beforeAll, expect, it } from 'vitest'
import { type RunningServer, startServer } from './server'
import { ask, type Person, signUp } from './testClient'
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

it('opens to nobody what an update adds, until it gives a right to it', async () => {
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
