import { createServer, type IncomingMessage, type RequestListener, type Server } from 'node:http'
import { createServer as createSecureServer } from 'node:https'
import type { AddressInfo } from 'node:net'
import { answerAuth } from './auth'
import { type Database, isDiskFull } from './database'
import { answerFunction } from './functions'
import { knownIn } from './known'
import { Memory } from './memory'
import { redirectPlainRequests } from './plain'
import { serveRealtime } from './realtime'
import {
  type Answer,
  type Backend,
  callerOf,
  json,
  Refusal,
  type Request,
  readBody,
  refusalFrom,
  send,
} from './request'
import { answerRest, type Catalogue, readCatalogue } from './rest'
import type { Keys } from './tokens'
import { answerTuvo } from './tuvo'

export interface ServerOptions {
  database: Database
  keys: Keys
  /** 0 takes any free port. */
  port: number
  /** The network address to listen on; by default only this machine is served. */
  host?: string
  /** With these the server speaks https. */
  certificate?: { cert: string; key: string }
  /** Serves everything that isn't the backend's, such as the app itself. */
  serveFile?: RequestListener
  say?(line: string): void
  /** The names under which the server can be reached, beside this machine's own. */
  hosts?: string[]
}

export interface RunningServer {
  /** Such as "http://127.0.0.1:4174", without a slash at the end. */
  address: string
  /** All addresses under which it can be reached. */
  addresses: string[]
  publicKey: string
  close(): Promise<void>
}

type Service = (backend: Backend, request: Request) => Promise<Answer>

const allowed: Answer = {
  status: 204,
  headers: {
    'access-control-allow-methods': 'GET, POST, PATCH, DELETE',
    'access-control-allow-headers': 'apikey, authorization, content-type, prefer',
    'access-control-max-age': '86400',
  },
}

/** People open a sign-in link and the sign-in page in their browser, which doesn't send the key. */
const isOpen = (path: string) => path === '/auth/v1/verify' || /^\/tuvo(\/|$)/.test(path)

function readRequest(message: IncomingMessage, url: URL, name: string, keys: Keys) {
  const { headers, method = 'GET', socket } = message
  if (headers.apikey !== keys.publicKey && !isOpen(url.pathname))
    throw new Refusal(401, 'unauthorized', 'the key is missing')
  return {
    method,
    name,
    known: knownIn(headers.cookie, keys),
    query: url.searchParams,
    prefer: String(headers.prefer ?? ''),
    caller: callerOf(headers.authorization, keys),
    from: socket.remoteAddress ?? '',
    languages: headers['accept-language'],
  }
}

function urlOf(message: IncomingMessage): URL {
  try {
    return new URL(message.url ?? '/', 'http://server')
  } catch {
    throw new Refusal(400, 'bad_request', 'unreadable address')
  }
}

function servicesOver(catalogue: Catalogue): [string, Service][] {
  return [
    ['/auth/v1/', answerAuth],
    ['/rest/v1/', (backend, request) => answerRest(catalogue, backend, request)],
    ['/functions/v1/', answerFunction],
    ['/tuvo', answerTuvo],
  ]
}

const MINUTE_MS = 60_000

function listen(server: Server, port: number, host: string): Promise<number> {
  // Browsers keep their connections: one that ends just as a request arrives would break it.
  server.keepAliveTimeout = 75_000
  return new Promise((resolve, reject) => {
    server.once('error', reject)
    server.listen({ port, host, backlog: 4096 }, () => {
      server.off('error', reject)
      resolve((server.address() as AddressInfo).port)
    })
  })
}

const nameOf = (error: unknown) => {
  if (isDiskFull(error)) return 'the disk is full'
  const { code, name } = error as { code?: string; name?: string }
  return code ?? name ?? 'unknown'
}

/** Serves accounts, tables and functions over an open database. */
export async function startServer(options: ServerOptions): Promise<RunningServer> {
  const { database, keys, certificate, serveFile, say = () => {}, hosts = [] } = options
  const host = options.host ?? '127.0.0.1'
  const catalogue = await database.transaction(readCatalogue)
  const services = servicesOver(catalogue)
  const memory = new Memory()
  const addresses: string[] = []
  const backend: Backend = {
    database,
    keys,
    say,
    isOwnAddress: (address) => URL.canParse(address) && addresses.includes(new URL(address).origin),
  }

  const answer: RequestListener = async (message, response) => {
    let isSignedIn = false
    try {
      const url = urlOf(message)
      const [path, service] = services.find(([start]) => url.pathname.startsWith(start)) ?? []
      if (!path || !service) {
        if (serveFile) return serveFile(message, response)
        throw new Refusal(404, 'not_found')
      }
      if (message.method === 'OPTIONS') return send(response, allowed)
      const request = readRequest(message, url, url.pathname.slice(path.length), keys)
      isSignedIn = request.caller !== null
      const share = memory.open(request.from, () => message.socket.destroy())
      response.once('close', () => memory.close(share))
      const body = await readBody(message, (bytes) => memory.take(share, bytes))
      if (request.method !== 'GET' && !database.hasRoom()) throw new Error('no space left')
      const answered = await service(backend, { ...request, body })
      memory.take(share, answered.body?.length ?? 0)
      send(response, answered)
    } catch (error) {
      const { status, code, message: text } = refusalFrom(error, isSignedIn)
      const hasLeft = message.destroyed && !message.complete
      // Shows neither the request nor the answer: they may hold a token or a child's code.
      if (status >= 500 && !hasLeft) say(`A request failed: ${nameOf(error)}`)
      send(response, {
        ...json({ code, message: text }, status),
        ...(status === 413 ? { headers: { connection: 'close' } } : {}),
      })
    }
  }

  const limits = { maxHeaderSize: 65_536, requestTimeout: MINUTE_MS }
  const server = certificate
    ? redirectPlainRequests(createSecureServer({ ...certificate, ...limits }, answer))
    : createServer(limits, answer)
  const realtime = await serveRealtime(server, backend, catalogue)
  const port = await listen(server, options.port, host)
  const scheme = certificate ? 'https' : 'http'
  // `URL` leaves out the usual port, as browsers do.
  for (const name of ['127.0.0.1', 'localhost', ...hosts])
    addresses.push(new URL(`${scheme}://${name}:${port}`).origin)
  return {
    address: addresses[0]!,
    addresses,
    publicKey: keys.publicKey,
    close: async () => {
      realtime.close()
      const closed = new Promise((resolve) => server.close(resolve))
      server.closeAllConnections()
      await closed
      await database.close()
    },
  }
}
