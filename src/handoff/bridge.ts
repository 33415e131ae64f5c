import * as z from '@tuvo/theory/zod'
import { webOrigin } from './korvo'
import {
  acceptHandoff,
  type HandoffRecord,
  type HandoffTarget,
  handoffExpired,
  handoffRecordSchema,
  handoffTarget,
} from './record'

const TIME_LIMIT_MS = 8000
const CHANNEL = 'tuvo-bridge'

export const bridgeNonce = z
  .string()
  .check(z.regex(/^[A-Za-z0-9_-]{8,128}$/, 'geçersiz köprü nonce’u'))

const common = { channel: z.literal(CHANNEL), nonce: bridgeNonce, target: handoffTarget }

const bridgeMessage = z.discriminatedUnion('kind', [
  z.object({ ...common, kind: z.literal('ready') }),
  z.object({ ...common, kind: z.literal('payload'), record: handoffRecordSchema }),
  z.object({ ...common, kind: z.literal('ack'), ok: z.boolean() }),
])

export type BridgeMessage = z.infer<typeof bridgeMessage>

type Peer = Pick<Window, 'postMessage'>

/** What an exchange needs of the browser's windows. */
export interface WindowHost {
  /** Answers how to stop listening. */
  listen(receive: (message: Pick<MessageEvent, 'source' | 'origin' | 'data'>) => void): () => void
  open(address: string): Peer | null
}

export const browserWindows: WindowHost = {
  listen(receive) {
    window.addEventListener('message', receive)
    return () => window.removeEventListener('message', receive)
  },
  open: (address) => window.open(address, '_blank'),
}

interface Exchange {
  nonce: string
  target: HandoffTarget
  allowedOrigins: readonly string[]
  host: WindowHost
  timeLimit?: number
}

/**
 * Listens to the peer's messages of this exchange until it ends or its time is over. Ignores those
 * of other windows, origins and exchanges.
 */
function converse<Status>(
  { nonce, target, allowedOrigins, host, timeLimit = TIME_LIMIT_MS }: Exchange,
  peer: Peer,
  hear: (message: BridgeMessage, origin: string, end: (status: Status) => void) => void,
  statusWhenLate: () => Status,
): Promise<Status> {
  return new Promise((resolve) => {
    const end = (status: Status) => {
      clearTimeout(timer)
      stopListening()
      resolve(status)
    }
    const stopListening = host.listen(({ source, origin, data }) => {
      if (source !== peer || !allowedOrigins.includes(origin)) return
      const message = bridgeMessage.safeParse(data).data
      if (message?.nonce === nonce && message.target === target) hear(message, origin, end)
    })
    const timer = setTimeout(() => end(statusWhenLate()), timeLimit)
  })
}

export type SendStatus = 'rejected' | 'blocked' | 'sent' | 'failed' | 'timeout'

interface Sending extends Omit<Exchange, 'nonce'> {
  record: HandoffRecord
  peerAddress: string
}

/** Opens the peer in a new window and gives it the record as soon as it asks. */
export async function sendBridgeHandoff(sending: Sending): Promise<SendStatus> {
  const { target, record, peerAddress, allowedOrigins, host } = sending
  const origin = webOrigin(peerAddress)
  const nonce = bridgeNonce.safeParse(record.id).data
  if (!origin || !allowedOrigins.includes(origin) || !nonce || !acceptHandoff(record, target))
    return 'rejected'

  const address = new URL(peerAddress)
  address.searchParams.set('bridge', nonce)
  const peer = host.open(address.href)
  if (!peer) return 'blocked'

  let isPosted = false
  return converse<SendStatus>(
    { ...sending, nonce, allowedOrigins: [origin] },
    peer,
    (message, _origin, end) => {
      if (message.kind === 'ack') end(message.ok ? 'sent' : 'failed')
      if (message.kind !== 'ready' || isPosted) return
      isPosted = true
      const payload: BridgeMessage = { channel: CHANNEL, kind: 'payload', nonce, target, record }
      peer.postMessage(payload, origin)
    },
    () => (isPosted ? 'sent' : 'timeout'),
  )
}

export type ReceiveStatus = 'ignored' | 'rejected' | 'received' | 'timeout'

interface Receiving extends Exchange {
  opener: Peer | null
  /** The address of the page that led here. */
  referrer: string
  /** Answers whether the record could be taken in. */
  take(record: HandoffRecord): boolean | Promise<boolean>
}

/** Asks the window that opened this one for its record. */
export async function receiveBridgeRecord(receiving: Receiving): Promise<ReceiveStatus> {
  const { target, nonce, allowedOrigins, opener, referrer, take } = receiving
  if (!opener) return 'ignored'
  if (allowedOrigins.length === 0) return 'rejected'

  let isAccepted = false
  const outcome = converse<ReceiveStatus>(
    receiving,
    opener,
    async (message, origin, end) => {
      if (message.kind !== 'payload' || isAccepted) return
      isAccepted = true
      const { record } = message
      const ok = !handoffExpired(record, Date.now()) && (await taken(take, record))
      const ack: BridgeMessage = { channel: CHANNEL, kind: 'ack', nonce, target, ok }
      opener.postMessage(ack, origin)
      end(ok ? 'received' : 'rejected')
    },
    () => 'timeout',
  )

  const from = webOrigin(referrer)
  const asked = from && allowedOrigins.includes(from) ? [from] : allowedOrigins
  const ready: BridgeMessage = { channel: CHANNEL, kind: 'ready', nonce, target }
  for (const origin of asked) opener.postMessage(ready, origin)
  return outcome
}

async function taken(take: Receiving['take'], record: HandoffRecord): Promise<boolean> {
  try {
    return await take(record)
  } catch {
    return false
  }
}
