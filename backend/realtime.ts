import type { IncomingMessage, Server } from 'node:http'
import type { Duplex } from 'node:stream'
import { setTimeout as wait } from 'node:timers/promises'
import { type WebSocket, WebSocketServer } from 'ws'
import * as z from 'zod/mini'
import { TOKEN_SECONDS } from './auth'
import { tellChanges } from './changes'
import { announcedTables, type Channel, Channels, frameText, tell, tellReady } from './channels'
import type { Row } from './database'
import { asCaller, type Backend, isTooDeep, Refusal } from './request'
import type { Catalogue } from './rest'
import { type Claims, readToken } from './tokens'

const PATH = '/realtime/v1/websocket'
const MAX_FRAME_BYTES = 20_000
/**
 * The least pause after each answer. A lesson needs a message now and then; whoever sends thousands
 * has to wait.
 */
const PAUSE_MS = 20
/** How much may wait until a client takes it. One that takes nothing would fill the memory. */
const MAX_UNTAKEN_BYTES = 2_000_000
/** Clients send a heartbeat every 25 seconds. */
const SILENCE_MS = 60_000

const frameSchema = z.object({
  topic: z.string(),
  event: z.string(),
  payload: z.optional(z.unknown()),
  ref: z.nullish(z.string()),
})
type Frame = z.infer<typeof frameSchema>

const subscriptionSchema = z.object({
  event: z.enum(['INSERT', 'UPDATE']),
  schema: z.literal('public'),
  table: z.enum(announcedTables),
  filter: z.optional(z.string().check(z.regex(/^class_id=eq\.[0-9a-f-]{36}$/))),
})

const joinSchema = z.object({
  access_token: z.string(),
  config: z.object({
    presence: z.optional(z.object({ enabled: z.optional(z.boolean()) })),
    postgres_changes: z.optional(z.array(subscriptionSchema).check(z.maxLength(10))),
  }),
})

const tokenSchema = z.object({ access_token: z.string() })

const presenceSchema = z.object({
  event: z.enum(['track', 'untrack']),
})

function readFrame(data: Buffer): Frame | undefined {
  if (isTooDeep(data)) return undefined
  try {
    return frameSchema.safeParse(JSON.parse(data.toString())).data
  } catch {
    return undefined
  }
}

function reply(socket: WebSocket, { topic, ref }: Frame, status: string, response = {}): void {
  socket.send(frameText(topic, 'phx_reply', { status, response }, ref))
}

/** What one socket may do: join the lessons of its account's classes, and be seen there. */
class Connection {
  private static lastSubscription = 0
  private readonly joined = new Map<string, Channel>()
  private readonly socket: WebSocket
  private readonly backend: Backend
  private readonly channels: Channels

  constructor(socket: WebSocket, backend: Backend, channels: Channels) {
    this.socket = socket
    this.backend = backend
    this.channels = channels
  }

  async answer(frame: Frame): Promise<void> {
    const { socket, channels } = this
    const { topic, event, payload } = frame
    if (event === 'heartbeat') return reply(socket, frame, 'ok')
    if (event === 'phx_join') return this.join(frame)
    const channel = this.joined.get(topic)
    if (!channel || !channels.has(channel))
      return reply(socket, frame, 'error', { reason: 'unmatched topic' })
    if (event === 'access_token') return this.takeToken(channel, payload)
    const { data: presence } = presenceSchema.safeParse(payload)
    if (event === 'phx_leave') channels.remove(channel)
    else if (event !== 'presence' || !presence)
      return reply(socket, frame, 'error', { reason: 'unknown event' })
    else if (presence.event === 'track') channels.track(channel)
    else channels.untrack(channel)
    reply(socket, frame, 'ok')
  }

  close(): void {
    for (const channel of this.joined.values()) this.channels.remove(channel)
  }

  /** The class of a topic when this account may see it, with the account's own student code. */
  private async classOf(claims: Claims, topic: string): Promise<Row | undefined> {
    const id = topic.match(/^realtime:ravelo-class-([0-9a-f]{8}(?:-[0-9a-f]{4}){3}-[0-9a-f]{12})$/)
    if (!id) return undefined
    const rows = asCaller(this.backend.database, { caller: claims, from: '', known: [] }, (query) =>
      query(
        `select (select student_code from public.students where id = app.my_student())
          from public.classes where id = $1`,
        [id[1]],
      ),
    )
    const [found] = await rows.catch((error) => {
      if (error instanceof Refusal) return []
      throw error
    })
    return found
  }

  private async join(frame: Frame): Promise<void> {
    const { socket, channels } = this
    const { topic, payload } = frame
    const { data } = joinSchema.safeParse(payload)
    const claims = data && readToken(data.access_token, this.backend.keys.secret)
    const found = claims && (await this.classOf(claims, topic))
    if (!data || !claims || !found) return reply(socket, frame, 'error', { reason: 'not allowed' })
    const before = this.joined.get(topic)
    if (before) channels.remove(before)
    const subscriptions = (data.config.postgres_changes ?? []).map((wanted) => {
      Connection.lastSubscription += 1
      return { ...wanted, id: Connection.lastSubscription }
    })
    const presenceKey = (found.student_code as string | null) ?? claims.sub
    const channel: Channel = { topic, socket, claims, subscriptions, presenceKey }
    this.joined.set(topic, channel)
    channels.add(channel)
    this.endWithToken(channel)
    reply(socket, frame, 'ok', { postgres_changes: subscriptions })
    if (data.config.presence?.enabled) tell(channel, 'presence_state', channels.presence(topic))
    tellReady(channel)
  }

  private takeToken(channel: Channel, payload: unknown): void {
    const { data } = tokenSchema.safeParse(payload)
    const claims = data && readToken(data.access_token, this.backend.keys.secret)
    if (claims?.sub !== channel.claims.sub) return
    channel.claims = claims
    this.endWithToken(channel)
  }

  private endWithToken(channel: Channel): void {
    clearTimeout(channel.end)
    const end = () => this.channels.end(channel, 'Token has expired')
    // Where the clock was set back, a token seems to last for years. Timers can't wait that long, and
    // would end at once.
    const left = Math.min(channel.claims.exp * 1000 - Date.now(), TOKEN_SECONDS * 1000)
    channel.end = setTimeout(end, left)
  }
}

/** Answers the sockets of live lessons until it is closed. */
export async function serveRealtime(server: Server, backend: Backend, catalogue: Catalogue) {
  const sockets = new WebSocketServer({ noServer: true, maxPayload: MAX_FRAME_BYTES })
  const channels = new Channels()
  const lastHeard = new WeakMap<WebSocket, number>()

  sockets.on('connection', (socket) => {
    const connection = new Connection(socket, backend, channels)
    // Frames are answered one after the other: those after a join need its result.
    let turn = Promise.resolve()
    const take = (work: () => Promise<void> | void) => {
      turn = turn.then(work).catch(() => {
        backend.say('A live message failed.')
        // The client would wait for its answer for ever. Cut off, it connects again.
        socket.terminate()
      })
      return turn
    }
    const isOpen = () => socket.readyState === socket.OPEN
    let unanswered = 0
    const answer = async (frame: Frame) => {
      if (!isOpen()) return
      await connection.answer(frame)
      do await wait(PAUSE_MS)
      while (isOpen() && socket.bufferedAmount > 0)
    }
    lastHeard.set(socket, Date.now())
    socket.on('error', () => socket.terminate())
    socket.on('close', () => take(() => connection.close()))
    socket.on('message', (data) => {
      lastHeard.set(socket, Date.now())
      const frame = readFrame(data as Buffer)
      if (!frame) return
      // Reads nothing more until all is answered. Frames that have arrived already still come in.
      socket.pause()
      unanswered += 1
      take(() => answer(frame)).then(() => {
        unanswered -= 1
        if (unanswered === 0) socket.resume()
      })
    })
  })

  const isGone = (socket: WebSocket) =>
    Date.now() - (lastHeard.get(socket) ?? 0) > SILENCE_MS ||
    socket.bufferedAmount > MAX_UNTAKEN_BYTES
  const dropGone = setInterval(() => {
    for (const socket of sockets.clients) if (isGone(socket)) socket.terminate()
  }, SILENCE_MS / 4)

  server.on('upgrade', (request: IncomingMessage, socket: Duplex, head: Buffer) => {
    socket.on('error', () => socket.destroy())
    const address = `http://server${request.url}`
    const url = URL.canParse(address) ? new URL(address) : undefined
    if (url?.pathname === PATH && url.searchParams.get('apikey') === backend.keys.publicKey)
      sockets.handleUpgrade(request, socket, head, (opened) => sockets.emit('connection', opened))
    else socket.end('HTTP/1.1 401 Unauthorized\r\nconnection: close\r\n\r\n')
  })

  await tellChanges(backend, channels, catalogue)
  return {
    close: () => {
      clearInterval(dropGone)
      for (const socket of sockets.clients) socket.terminate()
      sockets.close()
    },
  }
}
