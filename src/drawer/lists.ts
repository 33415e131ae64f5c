import { isRecord } from '../platform'

// The records of the path are made of lists: weeks, stars, steps, tunes. Those add up.

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)

const notIn = (entries: readonly unknown[], others: readonly unknown[]) =>
  entries.filter((entry) => !others.some((other) => isSame(entry, other)))

function mapFields(record: object, change: (value: unknown, key: string) => unknown) {
  return Object.fromEntries(Object.entries(record).map(([key, value]) => [key, change(value, key)]))
}

/**
 * What the lists of a record hold beyond an older one. Switches are left out: they aren't a child's
 * work.
 */
export function newInLists(now: unknown, before: unknown): unknown {
  if (Array.isArray(now)) return notIn(now, Array.isArray(before) ? before : [])
  if (!isRecord(now)) return typeof now === 'boolean' ? false : now
  const older = isRecord(before) ? before : {}
  return mapFields(now, (value, key) => newInLists(value, older[key]))
}

/** The record with all that the lists of the other one hold. */
export function withLists(own: unknown, more: unknown): unknown {
  if (Array.isArray(own)) return Array.isArray(more) ? [...own, ...notIn(more, own)] : own
  if (!isRecord(own) || !isRecord(more)) return own
  return mapFields(own, (value, key) => withLists(value, more[key]))
}
