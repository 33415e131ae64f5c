import { execFile } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, mkdtempSync, rmSync } from 'node:fs'
import { get as getPlainly } from 'node:http'
import { get as getSecurely } from 'node:https'
import { connect } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { afterAll, beforeAll, expect, it } from 'vitest'
import { ownCertificate } from './certificate'
import { startTestServer, type TestServer } from './testServer'

let folder: string
let server: TestServer

beforeAll(async () => {
  folder = mkdtempSync(join(tmpdir(), 'ravelo-classroom-'))
  server = await startTestServer({
    certificate: await ownCertificate(folder),
    serveFile: (request, response) => response.end(`here is ${request.url}`),
  })
})
afterAll(async () => {
  await server.close()
  rmSync(folder, { recursive: true })
})

async function open(address: string) {
  const asked = address.startsWith('https:')
    ? getSecurely(address, { rejectUnauthorized: false, agent: false })
    : getPlainly(address, { agent: false })
  const [answer] = await once(asked, 'response')
  let text = ''
  for await (const part of answer.setEncoding('utf8')) text += part
  return { status: answer.statusCode, location: answer.headers.location, text }
}

it('leads whoever leaves out "https" to the same place', async () => {
  const plain = server.address.replace('https:', 'http:')
  const { status, location } = await open(`${plain}/packs?a=1`)
  expect([status, location]).toEqual([307, `${server.address}/packs?a=1`])
  expect((await open(location!)).text).toBe('here is /packs?a=1')
})

it('goes on after connections that break off at once', async () => {
  const port = Number(new URL(server.address).port)
  for (const sent of ['', '\x16', 'GET / HTTP/1.1\r\n\r\n']) {
    const socket = connect(port, '127.0.0.1')
    await once(socket, 'connect')
    if (sent) socket.write(sent)
    socket.resetAndDestroy()
    await once(socket, 'close')
  }
  expect((await open(`${server.address}/x`)).status).toBe(200)
})

it('says that the port is taken before it makes anything', async () => {
  const untouched = join(folder, 'untouched')
  const { port } = new URL(server.address)
  const env = { ...process.env, PORT: port, RAVELO_DATA: untouched, DATABASE_URL: '' }
  const started = promisify(execFile)(process.execPath, ['tools/cloud.mjs'], { env })
  const refusal = { code: 1, stdout: '', stderr: expect.stringContaining(`Port ${port} is taken`) }
  await expect(started).rejects.toMatchObject(refusal)
  expect(existsSync(untouched)).toBe(false)
})
