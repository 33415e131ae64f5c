import { newId } from '@tuvo/kiremo'
import {
  type ActivityDraft,
  type LiveActivity,
  type LiveMessage,
  liveActivitySchema,
  liveChannelName,
  parseLiveMessage,
} from '@tuvo/lessons'
import type { LiveHandler, LiveTransport } from './transport'

export function hasBroadcastChannel(): boolean {
  return typeof BroadcastChannel === 'function'
}

/** Holds a lesson between the windows of one device, without a server. */
export class LocalTransport implements LiveTransport {
  readonly kind = 'local'
  private readonly name: string
  private channel: BroadcastChannel | undefined

  constructor(joinCode: string) {
    this.name = liveChannelName(joinCode)
  }

  async start(handler: LiveHandler): Promise<void> {
    this.stop()
    this.channel = new BroadcastChannel(this.name)
    this.channel.onmessage = ({ data }: MessageEvent<unknown>) => {
      const message = parseLiveMessage(data)
      if (message) handler(message)
    }
  }

  async publishActivity(draft: ActivityDraft): Promise<LiveActivity> {
    const stamped = { ...draft, id: newId('a'), sentAt: Date.now() }
    const read = liveActivitySchema.safeParse(stamped)
    if (!read.success) throw new Error('etkinlik geçersiz')
    this.resend(read.data)
    return read.data
  }

  async send(message: LiveMessage): Promise<void> {
    this.channel?.postMessage(message)
  }

  resend(activity: LiveActivity): void {
    void this.send({ t: 'activity', activity })
  }

  stop(): void {
    this.channel?.close()
    this.channel = undefined
  }
}
