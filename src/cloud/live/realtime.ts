import type { ActivityDraft, LiveActivity, LiveMessage } from '@tuvo/lessons'
import * as z from '@tuvo/theory/zod'
import { CloudError } from '../error'
import type { CloudClient } from '../operations'
import { messageFromChange } from './changes'
import { PresenceCounter } from './presence'
import type { ConnectionListener, LiveHandler, LiveTransport } from './transport'

const HEARTBEAT_MS = 25_000
/**
 * A socket without an answer for this long counts as dead. Browsers may need a quarter of an hour
 * to notice.
 */
const ANSWER_MS = 10_000
const RECONNECT_STEP_MS = 2000
/** The pause before an attempt to connect gets longer up to the fifth one. */
const MOST_STEPS = 5
/** The backend lists no more open activities than this. */
const MOST_LISTED = 20

const frameSchema = z.object({
  topic: z.string(),
  event: z.string(),
  payload: z.unknown(),
  ref: z.nullish(z.string()),
})
/** The answer when the backend doesn't let this device into the lesson. */
const refusalSchema = z.object({ status: z.literal('error') })
const systemSchema = z.object({
  extension: z.literal('postgres_changes'),
  status: z.literal('ok'),
})

type Frame = z.infer<typeof frameSchema>

/** A socket may have died while the network was gone, or the tablet asleep. */
const wakeEvents = ['online', 'visibilitychange']

export interface RealtimeTransportOptions {
  cloud: Pick<
    CloudClient,
    | 'realtimeAuth'
    | 'sendActivity'
    | 'closeActivity'
    | 'submitResult'
    | 'listOpenActivities'
    | 'listClosedActivities'
    | 'listActivityResults'
  >
  classId: string
  role: 'teacher' | 'student'
  /** The code of a student; a teacher has none. */
  studentCode?: string
  openSocket?: (address: string) => WebSocket
}

function parseFrame(data: unknown): Frame | null {
  if (typeof data !== 'string') return null
  try {
    return frameSchema.safeParse(JSON.parse(data)).data ?? null
  } catch {
    return null
  }
}

/** Holds the lesson of a class over the backend's socket. */
export class RealtimeTransport implements LiveTransport {
  readonly kind = 'realtime'
  private readonly options: RealtimeTransportOptions
  private readonly topic: string
  private handler: LiveHandler | undefined
  private tellConnection: ConnectionListener | undefined
  private socket: WebSocket | undefined
  /** The socket is open. */
  private isReady = false
  /** Messages of the class arrive, and all that was missed has been delivered. */
  private isConnected = false
  /**
   * Waits for the next heartbeat, for the answer to the last one, or for the next attempt to
   * connect.
   */
  private timer: ReturnType<typeof setTimeout> | undefined
  private attempts = 0
  private ref = 0
  /** The token that the backend knows. */
  private token = ''
  /** The code under which this device is seen. */
  private tracked: string | undefined
  private presence = new PresenceCounter()
  private readonly open = new Set<string>()

  constructor(options: RealtimeTransportOptions) {
    this.options = options
    this.topic = `realtime:ravelo-class-${options.classId}`
  }

  async start(handler: LiveHandler, tellConnection?: ConnectionListener): Promise<void> {
    this.stop()
    this.handler = handler
    this.tellConnection = tellConnection
    for (const event of wakeEvents) window.addEventListener(event, this.wake)
    await this.connect()
    await this.listActivities(handler)
    if (this.options.role === 'teacher') await this.listClosed(handler)
  }

  publishActivity(draft: ActivityDraft): Promise<LiveActivity> {
    return this.options.cloud.sendActivity(this.options.classId, draft)
  }

  async send(message: LiveMessage): Promise<void> {
    const { cloud } = this.options
    if (message.t === 'result')
      await cloud.submitResult(message.activityId, message.studentCode, message.percents)
    else if (message.t === 'close') await cloud.closeActivity(message.activityId)
    else if (message.t === 'hello') this.track(message.studentCode)
    else if (message.t === 'bye') this.track(undefined)
  }

  stop(): void {
    for (const event of wakeEvents) window.removeEventListener(event, this.wake)
    this.handler = undefined
    this.tellConnection = undefined
    this.tracked = undefined
    this.presence = new PresenceCounter()
    this.open.clear()
    this.disconnect()
  }

  private disconnect(): void {
    clearTimeout(this.timer)
    const { socket } = this
    this.socket = undefined
    this.isReady = false
    this.isConnected = false
    if (!socket) return
    socket.onopen = socket.onmessage = socket.onclose = null
    socket.close()
  }

  private async connect(): Promise<void> {
    const { handler } = this
    const auth = await this.options.cloud.realtimeAuth()
    if (!auth) throw new CloudError('unauthorized')
    // The lesson may have been left meanwhile.
    if (!handler || handler !== this.handler) return
    this.disconnect()
    const { openSocket = (address) => new WebSocket(address) } = this.options
    const query = `apikey=${encodeURIComponent(auth.anonKey)}&vsn=1.0.0`
    const socket = openSocket(`${auth.socketUrl}?${query}`)
    this.socket = socket
    socket.onopen = () => this.join(auth.accessToken)
    socket.onmessage = ({ data }) => this.read(parseFrame(data))
    socket.onclose = () => this.reconnectLater()
    this.wait(ANSWER_MS, () => this.reconnectLater())
  }

  private wait(ms: number, then: () => void): void {
    clearTimeout(this.timer)
    this.timer = setTimeout(then, ms)
  }

  private join(accessToken: string): void {
    const { classId, studentCode = '' } = this.options
    const filter = `class_id=eq.${classId}`
    const activities = { schema: 'public', table: 'activities', filter }
    this.token = accessToken
    this.isReady = true
    this.push('phx_join', {
      config: {
        broadcast: { self: false },
        // Without "enabled" the teacher isn't told of students who were there before her.
        presence: { key: studentCode, enabled: true },
        postgres_changes: [
          { event: 'INSERT', ...activities },
          { event: 'UPDATE', ...activities },
          { event: 'INSERT', schema: 'public', table: 'activity_results' },
        ],
      },
      access_token: accessToken,
    })
    if (this.tracked !== undefined) this.track(this.tracked)
    this.wait(HEARTBEAT_MS, () => this.beat())
  }

  /**
   * Shows this device to the others, or hides it. If the socket is closed, this is done when it
   * opens again.
   */
  private track(studentCode: string | undefined): void {
    this.tracked = studentCode
    const type = 'presence'
    if (studentCode === undefined) this.push('presence', { type, event: 'untrack' })
    else this.push('presence', { type, event: 'track', payload: { studentCode } })
  }

  private push(event: string, payload: object, topic = this.topic): void {
    const ref = String(++this.ref)
    if (this.isReady) this.socket?.send(JSON.stringify({ topic, event, payload, ref }))
  }

  private beat(): void {
    this.push('heartbeat', {}, 'phoenix')
    this.wait(ANSWER_MS, () => this.reconnectLater())
    void this.renewToken()
  }

  /** Sends a renewed token in time, as the backend closes the channel when the old one ends. */
  private async renewToken(): Promise<void> {
    const auth = await this.options.cloud.realtimeAuth().catch(() => null)
    if (!auth || auth.accessToken === this.token || !this.isReady) return
    this.token = auth.accessToken
    this.push('access_token', { access_token: auth.accessToken })
  }

  private readonly wake = (): void => {
    if (this.isReady) {
      this.beat()
      return
    }
    this.attempts = 0
    this.reconnect()
  }

  private reconnect(): void {
    this.connect().catch(() => this.reconnectLater())
  }

  private reconnectLater(): void {
    this.disconnect()
    if (!this.handler) return
    this.tellConnection?.(false)
    this.attempts = Math.min(this.attempts + 1, MOST_STEPS)
    this.wait(this.attempts * RECONNECT_STEP_MS, () => this.reconnect())
  }

  private read(frame: Frame | null): void {
    if (!frame) return
    const { topic, event, payload } = frame
    if (topic === 'phoenix') {
      this.wait(HEARTBEAT_MS, () => this.beat())
      if (this.isConnected) this.tellConnection?.(true)
    }
    if (topic !== this.topic) return
    const isRefused = event === 'phx_reply' && refusalSchema.safeParse(payload).success
    if (isRefused || event === 'phx_close' || event === 'phx_error') this.reconnectLater()
    else if (event === 'presence_state') this.deliver(...this.presence.replace(payload))
    else if (event === 'presence_diff') this.deliver(...this.presence.change(payload))
    else if (event === 'system' && systemSchema.safeParse(payload).success) void this.catchUp()
    else if (event === 'postgres_changes') {
      const message = messageFromChange(payload)
      if (message) this.deliver(message)
    }
  }

  private deliver(...messages: LiveMessage[]): void {
    for (const message of messages) {
      if (message.t === 'activity') this.open.add(message.activity.id)
      if (message.t === 'close') this.open.delete(message.activityId)
      this.handler?.(message)
    }
  }

  /** Asks for what happened while the socket was closed, as the backend doesn't send it again. */
  private async catchUp(): Promise<void> {
    const { handler, socket } = this
    if (!handler) return
    try {
      await this.listActivities(handler)
      if (socket !== this.socket) return
      this.attempts = 0
      this.isConnected = true
      this.tellConnection?.(true)
    } catch {
      if (socket === this.socket) this.reconnectLater()
    }
  }

  private async listActivities(handler: LiveHandler): Promise<void> {
    const { cloud, classId, role } = this.options
    const known = [...this.open]
    const listed = await cloud.listOpenActivities(classId)
    if (handler !== this.handler) return
    const isWhole = listed.length < MOST_LISTED
    const closed = known.filter((id) => isWhole && !listed.some((activity) => activity.id === id))
    this.deliver(...closed.map((activityId) => ({ t: 'close' as const, activityId })))
    for (const activity of listed) {
      this.deliver({ t: 'activity', activity })
      if (role !== 'teacher') continue
      const results = await this.listResults(activity.id)
      if (handler !== this.handler) return
      this.deliver(...results)
    }
  }

  /**
   * Also delivers the activities that were closed today, by the teacher or over night, as their
   * answers stay.
   */
  private async listClosed(handler: LiveHandler): Promise<void> {
    const { cloud, classId } = this.options
    for (const activity of await cloud.listClosedActivities(classId)) {
      const results = await this.listResults(activity.id)
      if (handler !== this.handler) return
      const close = { t: 'close', activityId: activity.id } as const
      this.deliver({ t: 'activity', activity }, ...results, close)
    }
  }

  private async listResults(activityId: string): Promise<LiveMessage[]> {
    const results = await this.options.cloud.listActivityResults(activityId)
    return results.map((result) => ({ t: 'result', activityId, ...result }))
  }
}
