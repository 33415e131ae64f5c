import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { receiveBridgeRecord, sendBridgeHandoff, type WindowHost } from './bridge'
import type { HandoffRecord } from './record'

type Receive = Parameters<WindowHost['listen']>[0]

const KORVO = 'https://korvo.test'
const RAVELO = 'https://ravelo.test'

/** A window that others post to; what is addressed to another origin never arrives. */
function fakeWindow(origin: string) {
  const listeners = new Set<Receive>()
  const seen = { postMessage: vi.fn() }
  return {
    /** The window as another one sees it. */
    seen,
    host: (opened = null as typeof seen | null) => ({
      listen(receive: Receive) {
        listeners.add(receive)
        return () => listeners.delete(receive)
      },
      open: vi.fn(() => opened),
    }),
    hear(source: unknown, from: string, data: unknown) {
      for (const receive of listeners) receive({ source: source as Window, origin: from, data })
    },
    hearsFrom(sender: typeof seen, from: string) {
      seen.postMessage.mockImplementation((data, target) => {
        if (target === origin) this.hear(sender, from, data)
      })
    },
    isListening: () => listeners.size > 0,
  }
}

function pairOfWindows() {
  const [korvo, ravelo] = [fakeWindow(KORVO), fakeWindow(RAVELO)]
  korvo.hearsFrom(ravelo.seen, RAVELO)
  ravelo.hearsFrom(korvo.seen, KORVO)
  return { korvo, ravelo }
}

function recordFor(changes: Partial<HandoffRecord> = {}): HandoffRecord {
  return { id: 'record-1', createdAt: Date.now(), target: 'ravelo', file: 'clips', ...changes }
}

const receiving = {
  target: 'ravelo' as const,
  nonce: 'record-1',
  allowedOrigins: [KORVO, 'https://korvo.example'],
  referrer: `${KORVO}/studio`,
}

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

test.each([
  [true, 'sent', 'received'],
  [false, 'failed', 'rejected'],
])(
  'both sides of the bridge meet, and agree on whether the music was taken: %s',
  async (isTaken, sent, received) => {
    const { korvo, ravelo } = pairOfWindows()
    const record = recordFor()
    const host = korvo.host(ravelo.seen)
    const sending = sendBridgeHandoff({
      target: 'ravelo',
      record,
      peerAddress: `${RAVELO}/?splash=0`,
      allowedOrigins: [RAVELO],
      host,
    })
    const take = vi.fn(() => isTaken)
    const outcome = receiveBridgeRecord({
      ...receiving,
      opener: korvo.seen,
      host: ravelo.host(),
      take,
    })
    expect(await Promise.all([sending, outcome])).toEqual([sent, received])
    expect(host.open).toHaveBeenCalledWith(`${RAVELO}/?splash=0&bridge=record-1`)
    expect(take).toHaveBeenCalledExactlyOnceWith(record)
    expect([korvo.isListening(), ravelo.isListening()]).toEqual([false, false])
  },
)

test('only the opener, from an allowed origin and about this record, is heard', async () => {
  const { korvo, ravelo } = pairOfWindows()
  const take = vi.fn(() => true)
  const outcome = receiveBridgeRecord({
    ...receiving,
    opener: korvo.seen,
    host: ravelo.host(),
    take,
  })
  const payload = {
    channel: 'tuvo-bridge',
    kind: 'payload',
    nonce: 'record-1',
    target: 'ravelo',
    record: recordFor(),
  }
  ravelo.hear(korvo.seen, 'https://stranger.test', payload)
  ravelo.hear({}, KORVO, payload)
  ravelo.hear(korvo.seen, KORVO, { ...payload, nonce: 'record-2' })
  ravelo.hear(korvo.seen, KORVO, { ...payload, target: 'korvo' })
  ravelo.hear(korvo.seen, KORVO, { ...payload, record: { ...recordFor(), file: '' } })
  ravelo.hear(korvo.seen, KORVO, 'payload')
  vi.advanceTimersByTime(8000)
  expect(await outcome).toBe('timeout')
  expect(take).not.toHaveBeenCalled()
  expect(korvo.seen.postMessage).toHaveBeenCalledExactlyOnceWith(expect.anything(), KORVO)
})

test('an unknown referrer is asked at every allowed origin; without any, nobody is', async () => {
  const { korvo, ravelo } = pairOfWindows()
  const ask = (changes: object) =>
    receiveBridgeRecord({
      ...receiving,
      opener: korvo.seen,
      host: ravelo.host(),
      take: () => true,
      referrer: '',
      ...changes,
    })
  expect(await ask({ opener: null })).toBe('ignored')
  expect(await ask({ allowedOrigins: [] })).toBe('rejected')
  expect(korvo.seen.postMessage).not.toHaveBeenCalled()
  void ask({})
  const origins = korvo.seen.postMessage.mock.calls.map(([, origin]) => origin)
  expect(origins).toEqual(receiving.allowedOrigins)
})

test.each([
  ['an origin that is not allowed', { peerAddress: 'https://stranger.test' }],
  ['no web address', { peerAddress: 'javascript:alert(1)', allowedOrigins: ['null'] }],
  ['an old record', { record: recordFor({ createdAt: 0 }) }],
  ['a record for the other side', { record: recordFor({ target: 'korvo' }) }],
  ['an id that is no nonce', { record: recordFor({ id: 'short' }) }],
])('no window opens for %s', async (_, changes) => {
  const host = fakeWindow(KORVO).host()
  const sending = { target: 'ravelo' as const, peerAddress: RAVELO, allowedOrigins: [RAVELO], host }
  const fresh = recordFor()
  expect(await sendBridgeHandoff({ ...sending, record: fresh, ...changes })).toBe('rejected')
  expect(host.open).not.toHaveBeenCalled()
  expect(await sendBridgeHandoff({ ...sending, record: fresh })).toBe('blocked')
})
