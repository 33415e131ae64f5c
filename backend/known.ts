import type { Answer } from './request'
import { isSame, type Keys, keyedHash } from './tokens'

// A device keeps a mark of whoever signed in on it last, and its wrong tries are counted by that: so
// others behind the same network address can't lock it out. A person has the same mark on every device:
// whoever signs in again and again with a card of their own gets no more tries by it.

const YEAR_SECONDS = 31_536_000

type Kind = 'child' | 'adult'

export const markOf = (kind: Kind, id: string, { secret }: Keys) =>
  `${kind}-${keyedHash(`${kind} ${id}`, secret)}`

const proofOf = (mark: string, { secret }: Keys) => keyedHash(`known ${mark}`, secret)

/** The answer to somebody who signed in, with the mark for the device. */
export function marked(answer: Answer, mark: string, keys: Keys): Answer {
  const cookie = `ravelo-known=${mark}.${proofOf(mark, keys)}`
  const rules = `Path=/; Max-Age=${YEAR_SECONDS}; HttpOnly; SameSite=Strict`
  return { ...answer, headers: { ...answer.headers, 'set-cookie': `${cookie}; ${rules}` } }
}

/** The mark that a device sends along, if this server gave it. */
export function markIn(cookies: string | undefined, keys: Keys): string | undefined {
  const [, mark, proof] = cookies?.match(/(?:^|; )ravelo-known=([\w-]+)\.([\w-]+)/) ?? []
  return mark && proof && isSame(proof, proofOf(mark, keys)) ? mark : undefined
}
