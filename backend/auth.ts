import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto'
import { promisify } from 'node:util'
import type { Query } from './database'
import { remembering } from './known'
import {
  type Answer,
  type Backend,
  json,
  nameSender,
  Refusal,
  type Request,
  recordIn,
} from './request'
import { isSame, keyedHash, newSecret, signToken } from './tokens'

export const TOKEN_SECONDS = 3600
const SHORTEST_PASSWORD = 10
const KEY_BYTES = 32

const derive = promisify<string, Buffer, number, Buffer>(scrypt)

async function hashPassword(password: string): Promise<string> {
  const salt = randomBytes(16)
  const key = await derive(password.normalize('NFKC'), salt, KEY_BYTES)
  return `${salt.toString('base64url')}.${key.toString('base64url')}`
}

// The password of an unknown address is compared with this one. So the answer takes as long as for
// a known address, and doesn't tell which of them exist.
const nobodysPassword = hashPassword(newSecret())

async function isPassword(password: string, kept: string): Promise<boolean> {
  const [salt = '', key = ''] = kept.split('.').map((part) => Buffer.from(part, 'base64url'))
  const given = await derive(password.normalize('NFKC'), salt as Buffer, KEY_BYTES)
  return timingSafeEqual(given, key as Buffer)
}

export interface User {
  id: string
  is_anonymous: boolean
}

/** The answer of every sign-in. */
export interface Tokens {
  access_token: string
  refresh_token: string
  expires_in: number
  user: User
}

function tokensFor(user: User, session: string, refreshSecret: string, secret: string): Tokens {
  const exp = Math.floor(Date.now() / 1000) + TOKEN_SECONDS
  const claims = { sub: user.id, role: 'authenticated', session_id: session, exp } as const
  return {
    access_token: signToken({ ...claims, is_anonymous: user.is_anonymous }, secret),
    refresh_token: `${session}.${refreshSecret}`,
    expires_in: TOKEN_SECONDS,
    user: { id: user.id, is_anonymous: user.is_anonymous },
  }
}

export async function openSession(query: Query, user: User, secret: string): Promise<Tokens> {
  const refreshSecret = newSecret()
  const [session] = await query(
    'insert into auth.sessions (user_id, token_hash) values ($1, $2) returning id',
    [user.id, keyedHash(refreshSecret, secret)],
  )
  return tokensFor(user, session!.id as string, refreshSecret, secret)
}

const refused = () => new Refusal(400, 'invalid_grant', 'the details do not match')

/**
 * A refresh token is used once, and answered with its successor. It may come again where that
 * answer was lost. Once the successor has been used, an older token means theft and ends the
 * session.
 */
async function refresh({ database, keys }: Backend, token: unknown): Promise<Tokens> {
  const [, id, sent] = String(token).match(/^([0-9a-f-]{36})\.([\w-]{43})$/) ?? []
  if (!id || !sent) throw refused()
  const next = keyedHash(`next ${sent}`, keys.secret)
  const hash = keyedHash(sent, keys.secret)
  const tokens = await database.transaction(async (query) => {
    const [session] = await query(
      `select s.token_hash, s.previous_hash, u.id, u.is_anonymous from auth.sessions s
        join auth.users u on u.id = s.user_id where s.id = $1 for update of s`,
      [id],
    )
    if (!session) {
      const deleted = await query('select from app.deleted_sessions where id = $1', [id])
      if (deleted.length > 0) throw new Refusal(410, 'not_found', 'the child was deleted')
      return null
    }
    if (isSame(hash, session.token_hash as string)) {
      await query('update auth.sessions set token_hash = $2, previous_hash = $3 where id = $1', [
        id,
        keyedHash(next, keys.secret),
        hash,
      ])
    } else if (session.previous_hash !== hash) {
      await query('delete from auth.sessions where id = $1', [id])
      return null
    }
    return tokensFor(session as unknown as User, id, next, keys.secret)
  })
  if (!tokens) throw refused()
  return tokens
}

const cleanEmail = (value: unknown) => (typeof value === 'string' ? value.trim().toLowerCase() : '')

/** Opens a session for an e-mail address and its password. */
export async function signIn(
  { database, keys }: Backend,
  sender: Pick<Request, 'from' | 'known'>,
  email: unknown,
  password: unknown,
): Promise<Tokens> {
  const address = cleanEmail(email)
  const work = <Result>(steps: (query: Query) => Promise<Result>) =>
    database.transaction(async (query) => {
      await nameSender(query, sender)
      return steps(query)
    })
  const { user, key, isLocked } = await work(async (query) => {
    const [user] = await query(
      'select id, is_anonymous, encrypted_password from auth.users where email = $1',
      [address],
    )
    const isOwnDevice = user !== undefined && sender.known.includes(user.id as string)
    const whose = keyedHash(address, keys.secret)
    const key = isOwnDevice ? `own-password:${whose}@${sender.known[0]}` : `password:${whose}`
    const [tried] = await query('select app.wait_for($1) is not null as is_locked', [key])
    const isLocked = tried?.is_locked === true
    // Counted before the password is compared: else many tries at once would slip through.
    if (!isLocked) await query('select app.count_try($1, false)', [key])
    return { user, key, isLocked }
  })
  if (isLocked) throw new Refusal(429, 'locked', 'too many tries')
  const kept = (user?.encrypted_password as string | undefined) ?? (await nobodysPassword)
  const isRight = await isPassword(String(password), kept)
  if (!user || !isRight) throw refused()
  return work(async (query) => {
    await query('select app.count_try($1, true)', [key])
    return openSession(query, user as unknown as User, keys.secret)
  })
}

const unprocessable = (message: string) => new Refusal(422, 'unprocessable', message)

export async function signUp(
  { database, keys }: Backend,
  email: unknown,
  password: unknown,
): Promise<Tokens> {
  const address = cleanEmail(email)
  // The terminal shows the address beside its sign-in link, so it may hold no control characters.
  if (!/^[^\s@\p{Cc}]{1,64}@[^\s@\p{Cc}]{1,190}$/u.test(address)) throw refused()
  if (typeof password !== 'string' || [...password].length < SHORTEST_PASSWORD)
    throw unprocessable('the password is too short')
  const hash = await hashPassword(password)
  return database.transaction(async (query) => {
    const [user] = await query(
      `insert into auth.users (email, encrypted_password) values ($1, $2)
        on conflict do nothing returning id, is_anonymous`,
      [address, hash],
    )
    if (!user) throw unprocessable('the address is known already')
    return openSession(query, user as unknown as User, keys.secret)
  })
}

const signUpAnonymously = ({ database, keys }: Backend) =>
  database.transaction(async (query) => {
    const [user] = await query(
      'insert into auth.users (is_anonymous) values (true) returning id, is_anonymous',
    )
    return openSession(query, user as unknown as User, keys.secret)
  })

/** The server sends no mail: the link appears in its terminal. */
async function sendLink(backend: Backend, request: Request): Promise<Answer> {
  const { database, keys, isOwnAddress, say } = backend
  const returnTo = request.query.get('redirect_to') ?? ''
  if (!isOwnAddress(returnTo)) throw new Refusal(400, 'bad_request', 'unknown return address')
  const email = cleanEmail(recordIn(request).email)
  const token = newSecret()
  const isKnown = await database.transaction(async (query) => {
    const rows = await query(
      `insert into auth.links (hash, user_id, return_to, expires_at)
        select $1, id, $2, now() + interval '1 hour' from auth.users where email = $3 returning 1`,
      [keyedHash(token, keys.secret), returnTo, email],
    )
    return rows.length > 0
  })
  if (isKnown) {
    const link = new URL(`/auth/v1/verify?token=${token}`, returnTo)
    say(`Sign-in link for ${email}, valid for one hour:\n${link}`)
  }
  return json({})
}

async function followLink({ database, keys }: Backend, { query }: Request): Promise<Answer> {
  const hash = keyedHash(query.get('token') ?? '', keys.secret)
  const found = await database.transaction(async (ask) => {
    const [link] = await ask(
      `delete from auth.links l using auth.users u where l.hash = $1 and u.id = l.user_id
        and l.expires_at > now() returning u.id, u.is_anonymous, l.return_to`,
      [hash],
    )
    if (!link) return null
    const tokens = await openSession(ask, link as unknown as User, keys.secret)
    return { returnTo: link.return_to as string, tokens }
  })
  // The link was used already, or is too old. A person opened it: lead them to the sign-in screen.
  if (!found) return { status: 303, headers: { location: '/#giris' } }
  const { access_token, refresh_token, expires_in } = found.tokens
  const fragment = new URLSearchParams({
    access_token,
    refresh_token,
    expires_in: String(expires_in),
  })
  return { status: 303, headers: { location: `${found.returnTo}#${fragment}` } }
}

async function currentUser({ database }: Backend, { caller }: Request): Promise<Answer> {
  const [user] = await database.transaction((query) =>
    query(
      `select u.id, u.is_anonymous from auth.sessions s join auth.users u on u.id = s.user_id
        where s.id = $1`,
      [caller?.session_id ?? null],
    ),
  )
  if (!user) throw new Refusal(401, 'unauthorized', 'nobody is signed in')
  return json(user)
}

async function signOut({ database }: Backend, { caller }: Request): Promise<Answer> {
  if (!caller) throw new Refusal(401, 'unauthorized', 'nobody is signed in')
  await database.transaction((query) =>
    query('delete from auth.sessions where id = $1', [caller.session_id]),
  )
  return { status: 204 }
}

async function answerToken(backend: Backend, request: Request): Promise<Answer> {
  const { email, password, refresh_token } = recordIn(request)
  const grant = request.query.get('grant_type')
  if (grant === 'password') {
    const tokens = await signIn(backend, request, email, password)
    return remembering(json(tokens), tokens.user.id, request, backend)
  }
  if (grant === 'refresh_token') return json(await refresh(backend, refresh_token))
  throw refused()
}

async function answerSignUp(backend: Backend, request: Request): Promise<Answer> {
  const { email, password } = recordIn(request)
  if (email === undefined && password === undefined) return json(await signUpAnonymously(backend))
  const tokens = await signUp(backend, email, password)
  return remembering(json(tokens), tokens.user.id, request, backend)
}

const operations: Record<string, (backend: Backend, request: Request) => Promise<Answer>> = {
  'POST signup': answerSignUp,
  'POST token': answerToken,
  'POST otp': sendLink,
  'GET verify': followLink,
  'GET user': currentUser,
  'POST logout': signOut,
}

/** Requests under "/auth/v1/". */
export function answerAuth(backend: Backend, request: Request): Promise<Answer> {
  const operation = operations[`${request.method} ${request.name}`]
  if (!operation) throw new Refusal(404, 'not_found')
  return operation(backend, request)
}
