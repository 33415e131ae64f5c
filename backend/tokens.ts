import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto'
import { join } from 'node:path'
import { makeFolder, readWhole, writeWhole } from './disk'

export interface Keys {
  /** Signs the access tokens. It never leaves the server. */
  secret: string
  /** Sent by every client with every request. */
  publicKey: string
}

/** What an access token says about its owner; row rights read it in the database. */
export interface Claims {
  sub: string
  role: 'authenticated' | 'service_role'
  is_anonymous: boolean
  session_id: string
  /** Seconds since 1970. */
  exp: number
}

export const newSecret = () => randomBytes(32).toString('base64url')

export const makeKeys = (): Keys => ({ secret: newSecret(), publicKey: newSecret() })

/** The keys of a data folder, made at the first start and readable only by their owner. */
export function keysIn(folder: string): Keys {
  const file = join(folder, 'keys.json')
  const kept = readWhole(file)
  if (kept) return JSON.parse(kept) as Keys
  const keys = makeKeys()
  makeFolder(folder)
  writeWhole(file, JSON.stringify(keys))
  return keys
}

export const keyedHash = (text: string, secret: string) =>
  createHmac('sha256', secret).update(text).digest('base64url')

export function isSame(one: string, other: string): boolean {
  const [left, right] = [Buffer.from(one), Buffer.from(other)]
  return left.length === right.length && timingSafeEqual(left, right)
}

const encode = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url')
const header = encode({ alg: 'HS256', typ: 'JWT' })

export function signToken(claims: Claims, secret: string): string {
  const signed = `${header}.${encode(claims)}`
  return `${signed}.${keyedHash(signed, secret)}`
}

/** The claims of a token that this server signed and that hasn't ended, else null. */
export function readToken(token: string, secret: string, now = Date.now()): Claims | null {
  const [first, second, signature, ...rest] = token.split('.')
  if (first !== header || !second || !signature || rest.length > 0) return null
  if (!isSame(signature, keyedHash(`${first}.${second}`, secret))) return null
  const claims = JSON.parse(Buffer.from(second, 'base64url').toString()) as Claims
  return claims.exp * 1000 > now ? claims : null
}
