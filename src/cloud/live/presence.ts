import type { LiveMessage } from '@tuvo/lessons'
import * as z from '@tuvo/theory/zod'

/** Who is connected, by student code, with the connections of each. */
const presence = z.record(z.string(), z.unknown())
const connections = z.object({ metas: z.array(z.object({ phx_ref: z.string() })) })
const diff = z.object({ joins: z._default(presence, {}), leaves: z._default(presence, {}) })

type Presence = z.infer<typeof presence>

const refsOf = (entry: unknown) =>
  (connections.safeParse(entry).data?.metas ?? []).map(({ phx_ref }) => phx_ref)

/**
 * Tells who is there by counting each student's connections. After a gap in the Wi-Fi the dead
 * connection ends up to a minute after the new one has begun, which must not look as if the student
 * had left.
 */
export class PresenceCounter {
  private readonly connections = new Map<string, Set<string>>()

  /** What the backend tells at first, and after each return. */
  replace(state: unknown): LiveMessage[] {
    const there = presence.safeParse(state).data ?? {}
    const gone = [...this.connections.keys()].filter((code) => !(code in there))
    this.connections.clear()
    return [...this.join(there), ...gone.map((studentCode) => ({ t: 'bye' as const, studentCode }))]
  }

  change(change: unknown): LiveMessage[] {
    const { joins = {}, leaves = {} } = diff.safeParse(change).data ?? {}
    return [...this.join(joins), ...this.leave(leaves)]
  }

  private join(joins: Presence): LiveMessage[] {
    return Object.entries(joins).map(([studentCode, entry]) => {
      const refs = this.connections.get(studentCode) ?? []
      this.connections.set(studentCode, new Set([...refs, ...refsOf(entry)]))
      return { t: 'hello', studentCode }
    })
  }

  private leave(leaves: Presence): LiveMessage[] {
    return Object.entries(leaves).flatMap(([studentCode, entry]) => {
      const refs = this.connections.get(studentCode) ?? new Set()
      for (const ref of refsOf(entry)) refs.delete(ref)
      if (refs.size > 0) return []
      this.connections.delete(studentCode)
      return [{ t: 'bye' as const, studentCode }]
    })
  }
}
