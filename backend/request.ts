import type { IncomingMessage, ServerResponse } from 'node:http'
import type { Database, Query } from './database'
import { type Claims, type Keys, readToken } from './tokens'

/** What the parts of the server share. */
export interface Backend {
  database: Database
  keys: Keys
  /** Shows a line in the window of whoever runs the server. */
  say(line: string): void
  /** Whether people may be sent back to this address with their tokens. */
  isOwnAddress(address: string): boolean
}

export interface Request {
  method: string
  /** The part of the path after its service's name. */
  name: string
  query: URLSearchParams
  prefer: string
  body: Buffer
  /** Null for somebody who isn't signed in. */
  caller: Claims | null
  /** The network address. Wrong tries are counted by it, or by whoever is known on the device. */
  from: string
  /** The device, and the students and adults who signed in on it, the last first. */
  known: string[]
  /** The languages that the browser asks for. */
  languages: string | undefined
}

export interface Answer {
  status: number
  /** Text is JSON that is ready to send. */
  body?: string | Uint8Array
  headers?: Record<string, string>
}

/** A refusal that the client may read. */
export class Refusal extends Error {
  readonly status: number
  readonly code: string

  constructor(status: number, code: string, message = code) {
    super(message)
    this.status = status
    this.code = code
  }
}

export const json = (value: unknown, status = 200): Answer => ({
  status,
  body: JSON.stringify(value),
})

export const MAX_BODY_BYTES = 3_000_000

// A piece is nested a dozen deep. Some thousand levels would overflow the stack where the value is
// written again, and in the embedded database that ends the whole process.
const MAX_DEPTH = 100
const [QUOTE, BACKSLASH, OPEN, CLOSE] = [34, 92, [91, 123], [93, 125]] as const

export function isTooDeep(body: Buffer): boolean {
  let depth = 0
  let isInText = false
  for (let index = 0; index < body.length; index++) {
    const byte = body[index]!
    if (byte === QUOTE) isInText = !isInText
    else if (isInText) index += byte === BACKSLASH ? 1 : 0
    else if (byte === OPEN[0] || byte === OPEN[1]) depth += 1
    else if (byte === CLOSE[0] || byte === CLOSE[1]) depth -= 1
    if (depth > MAX_DEPTH) return true
  }
  return false
}

/** Reads the body, and tells `hold` how much memory each part of it takes. */
export async function readBody(
  request: IncomingMessage,
  hold: (bytes: number) => void,
): Promise<Buffer> {
  const chunks: Buffer[] = []
  let size = 0
  for await (const chunk of request as AsyncIterable<Buffer>) {
    size += chunk.length
    if (size > MAX_BODY_BYTES) throw new Refusal(413, 'too_large')
    hold(chunk.length)
    chunks.push(chunk)
  }
  const body = Buffer.concat(chunks)
  if (isTooDeep(body)) throw new Refusal(400, 'bad_request', 'the body is nested too deep')
  return body
}

/**
 * Enough to list all children of a class. Reading much longer ones would hold up everybody else.
 */
const MAX_RECORD_BYTES = 100_000

/** The body as a record; anything else is refused. */
export function recordIn({ body }: Pick<Request, 'body'>): Record<string, unknown> {
  if (body.length > MAX_RECORD_BYTES) throw new Refusal(413, 'too_large')
  let value: unknown
  try {
    value = JSON.parse(body.toString())
  } catch {
    throw new Refusal(400, 'bad_request', 'the body is not JSON')
  }
  if (typeof value !== 'object' || value === null || Array.isArray(value))
    throw new Refusal(400, 'bad_request', 'the body is not a record')
  return value as Record<string, unknown>
}

/** Who asks, by the authorization header: the public key stands for nobody. */
export function callerOf(authorization: string | undefined, keys: Keys): Claims | null {
  const token = authorization?.replace(/^Bearer /i, '')
  if (!token || token === keys.publicKey) return null
  const claims = readToken(token, keys.secret)
  if (!claims) throw new Refusal(401, 'unauthorized', 'the token is not valid or has ended')
  return claims
}

type Sender = Pick<Request, 'from' | 'known'>

const senderSettings = `set_config('request.address', $1, true), set_config('request.known', $2, true)`
const valuesOf = ({ from, known }: Sender) => [from, known.join()]

/** Tells the database where a request comes from, until the end of the transaction. */
export const nameSender = (query: Query, sender: Sender) =>
  query(`select ${senderSettings}`, valuesOf(sender))

/**
 * Works in the database with the rights of whoever asks. Refuses a token whose session has ended.
 */
export function asCaller<Result>(
  database: Database,
  { caller, ...sender }: Pick<Request, 'caller'> & Sender,
  work: (query: Query) => Promise<Result>,
): Promise<Result> {
  return database.transaction(async (query) => {
    const [found] = await query(
      `select ${senderSettings}, set_config('role', $3, true), set_config('request.jwt.claims', $4, true),
        exists (select from auth.sessions where id = $5) as is_signed_in`,
      [
        ...valuesOf(sender),
        ...(caller ? [caller.role, JSON.stringify(caller), caller.session_id] : ['anon', '', null]),
      ],
    )
    if (caller?.role === 'authenticated' && !found?.is_signed_in)
      throw new Refusal(401, 'unauthorized', 'the session has ended')
    return work(query)
  })
}

/** Works in the database as the server itself, which may call what nobody else may. */
export const asServer = <Result>(database: Database, work: (query: Query) => Promise<Result>) =>
  database.transaction(async (query) => {
    await query(`select set_config('role', 'service_role', true)`)
    return work(query)
  })

const conflicts = ['23505', '23503']
const ownFaults = ['08', '40', '53', '55', '57', '58', 'XX']

/** A failure as the client may see it: never more than the database says to everybody. */
export function refusalFrom(error: unknown, isSignedIn: boolean): Refusal {
  if (error instanceof Refusal) return error
  const { code, message } = error as { code?: unknown; message: string }
  const isFromDatabase = typeof code === 'string' && /^[0-9A-Z]{5}$/.test(code)
  if (!isFromDatabase || ownFaults.includes(code.slice(0, 2)))
    return new Refusal(500, 'server', 'the server failed')
  if (code === '42501') return new Refusal(isSignedIn ? 403 : 401, code, message)
  return new Refusal(conflicts.includes(code) ? 409 : 400, code, message)
}

export function send(response: ServerResponse, { status, body, headers }: Answer): void {
  if (response.headersSent || response.destroyed) return
  const type = typeof body === 'string' ? 'application/json; charset=utf-8' : 'application/zip'
  response.writeHead(status, {
    'access-control-allow-origin': '*',
    'cache-control': 'no-store',
    'x-content-type-options': 'nosniff',
    ...(body === undefined
      ? {}
      : { 'content-type': type, 'content-length': Buffer.byteLength(body) }),
    ...headers,
  })
  response.end(body)
}
