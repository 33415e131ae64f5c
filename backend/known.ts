import { randomUUID } from 'node:crypto'
import type { Answer, Backend, Request } from './request'
import { isSame, type Keys, keyedHash } from './tokens'

// A cookie names the device and who has signed in on it, with a proof that the server wrote it.
// Wrong tries on other devices behind the same network address then don't lock these people out.
// `app.limits` in the database says how many tries they have.

const YEAR_SECONDS = 31_536_000
/** Several children share a tablet, and it remembers the last of them. */
const MOST_KNOWN = 8

const proofOf = (ids: string, { secret }: Keys) => keyedHash(`known ${ids}`, secret)

/** The answer to somebody who signed in: a student, or an adult's account. */
export function remembering(
  answer: Answer,
  id: string,
  { known }: Pick<Request, 'known'>,
  { keys }: Pick<Backend, 'keys'>,
): Answer {
  const [device = randomUUID(), ...people] = known
  const others = people.filter((other) => other !== id).slice(0, MOST_KNOWN - 1)
  const ids = [device, id, ...others].join('.')
  const cookie = `ravelo-known=${ids}.${proofOf(ids, keys)}`
  const rules = `Path=/; Max-Age=${YEAR_SECONDS}; HttpOnly; SameSite=Strict`
  return { ...answer, headers: { ...answer.headers, 'set-cookie': `${cookie}; ${rules}` } }
}

/** The device and whom it names, the last first, if this server has proved it. */
export function knownIn(cookies: string | undefined, keys: Keys): string[] {
  const [, ids, proof] = cookies?.match(/(?:^|; )ravelo-known=([0-9a-f.-]+)\.([\w-]+)/) ?? []
  return ids && proof && isSame(proof, proofOf(ids, keys)) ? ids.split('.') : []
}
