import type { Answer } from './request'
import { isSame, type Keys, keyedHash } from './tokens'

// A device keeps who signed in on it last, with the server's proof: so others behind the same network
// address can't lock that person out. What the proof is worth, the database says (`app.limits`).

const YEAR_SECONDS = 31_536_000

const proofOf = (id: string, { secret }: Keys) => keyedHash(`known ${id}`, secret)

/** The answer to somebody who signed in: a student, or an adult's account. */
export function remembering(answer: Answer, id: string, keys: Keys): Answer {
  const cookie = `ravelo-known=${id}.${proofOf(id, keys)}`
  const rules = `Path=/; Max-Age=${YEAR_SECONDS}; HttpOnly; SameSite=Strict`
  return { ...answer, headers: { ...answer.headers, 'set-cookie': `${cookie}; ${rules}` } }
}

/** Whom a device names, if this server has proved it. */
export function knownIn(cookies: string | undefined, keys: Keys): string | undefined {
  const [, id, proof] = cookies?.match(/(?:^|; )ravelo-known=([0-9a-f-]{36})\.([\w-]+)/) ?? []
  return id && proof && isSame(proof, proofOf(id, keys)) ? id : undefined
}
