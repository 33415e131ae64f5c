import type { WebSocket } from 'ws'
import type { Claims } from './tokens'

export const announcedTables = ['activities', 'activity_results'] as const
export type AnnouncedTable = (typeof announcedTables)[number]

/** A wish to hear of changed rows. */
export interface Subscription {
  id: number
  event: 'INSERT' | 'UPDATE'
  schema: 'public'
  table: AnnouncedTable
  filter?: string | undefined
}

/** Whatever else a client tells of itself is dropped: the whole class would see it. */
type Meta = { phx_ref: string }

/** One connection's place in the live lesson of one class. */
export interface Channel {
  readonly topic: string
  readonly socket: WebSocket
  readonly subscriptions: Subscription[]
  /** The name under which the others see the connection: the student's code. */
  readonly presenceKey: string
  claims: Claims
  meta?: Meta | undefined
  end?: NodeJS.Timeout
}

export const frameText = (
  topic: string,
  event: string,
  payload: unknown,
  ref: string | null = null,
) => JSON.stringify({ topic, event, payload, ref })

export function tell({ socket, topic }: Channel, event: string, payload: unknown): void {
  socket.send(frameText(topic, event, payload))
}

/** Tells a client that from now on it hears of every change; it then lists what is there. */
export function tellReady(channel: Channel): void {
  const message = 'Subscribed to PostgreSQL'
  tell(channel, 'system', { extension: 'postgres_changes', status: 'ok', message })
}

/** Who is there, by presence key; a student with two tablets has two entries. */
function presenceOf(channels: Iterable<Pick<Channel, 'presenceKey' | 'meta'>>) {
  const state: Record<string, { metas: Meta[] }> = {}
  for (const { presenceKey, meta } of channels) {
    if (!meta) continue
    state[presenceKey] ??= { metas: [] }
    state[presenceKey].metas.push(meta)
  }
  return state
}

/** All open channels, found by topic and by account. */
export class Channels {
  private readonly byTopic = new Map<string, Set<Channel>>()
  private readonly byUser = new Map<string, Set<Channel>>()
  private lastRef = 0

  add(channel: Channel): void {
    const { topic, claims } = channel
    this.byTopic.set(topic, (this.byTopic.get(topic) ?? new Set()).add(channel))
    this.byUser.set(claims.sub, (this.byUser.get(claims.sub) ?? new Set()).add(channel))
  }

  remove(channel: Channel): void {
    clearTimeout(channel.end)
    for (const [map, key] of [
      [this.byTopic, channel.topic],
      [this.byUser, channel.claims.sub],
    ] as const) {
      map.get(key)?.delete(channel)
      if (map.get(key)?.size === 0) map.delete(key)
    }
    this.untrack(channel)
  }

  /** Closes a channel that its account may no longer use. */
  end(channel: Channel, message: string): void {
    tell(channel, 'system', { extension: 'system', status: 'error', message })
    tell(channel, 'phx_close', {})
    this.remove(channel)
  }

  endSession(id: string): void {
    for (const channel of this.all())
      if (channel.claims.session_id === id) this.end(channel, 'Session has ended')
  }

  has = (channel: Channel) => this.byTopic.get(channel.topic)?.has(channel) === true
  all = () => [...this.byTopic.values()].flatMap((channels) => [...channels])
  of = (user: string) => [...(this.byUser.get(user) ?? [])]
  users = () => [...this.byUser.keys()]

  presence = (topic: string) => presenceOf(this.byTopic.get(topic) ?? [])

  track(channel: Channel): void {
    const { presenceKey, meta } = channel
    this.lastRef += 1
    channel.meta = { phx_ref: String(this.lastRef) }
    this.tellPresence(channel.topic, presenceOf([channel]), presenceOf([{ presenceKey, meta }]))
  }

  untrack(channel: Channel): void {
    if (!channel.meta) return
    const leaves = presenceOf([channel])
    channel.meta = undefined
    this.tellPresence(channel.topic, {}, leaves)
  }

  private tellPresence(topic: string, joins: object, leaves: object): void {
    const text = frameText(topic, 'presence_diff', { joins, leaves })
    for (const { socket } of this.byTopic.get(topic) ?? []) socket.send(text)
  }
}
