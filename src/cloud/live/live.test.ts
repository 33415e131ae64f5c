import { expect, it, vi } from 'vitest'
import type { CloudClient } from '../operations'
import { messageFromChange } from './changes'
import { PresenceCounter } from './presence'
import { RealtimeTransport } from './realtime'

const there = (...refs: string[]) => ({ metas: refs.map((phx_ref) => ({ phx_ref })) })
const hello = (studentCode: string) => ({ t: 'hello', studentCode })
const bye = (studentCode: string) => ({ t: 'bye', studentCode })

it('says that a student has left only when the last connection has ended', () => {
  const presence = new PresenceCounter()
  expect(presence.replace({ a1: there('1'), b2: there('2') })).toEqual([hello('a1'), hello('b2')])
  expect(presence.change({ joins: { a1: there('3') }, leaves: { b2: there('2') } })).toEqual([
    hello('a1'),
    bye('b2'),
  ])
  expect(presence.change({ leaves: { a1: there('1') } })).toEqual([])
  expect(presence.replace({ c3: there('4') })).toEqual([hello('c3'), bye('a1')])
  expect(presence.change('anything')).toEqual([])
  // An entry in an unknown form doesn't make the others disappear.
  expect(presence.replace({ c3: there('4'), d4: {} })).toEqual([hello('c3'), hello('d4')])
})

it.each([
  ['UPDATE activities', { id: 'x', closed_at: '2026-09-01' }, { t: 'close', activityId: 'x' }],
  ['UPDATE activities', { id: 'x', closed_at: null }, null],
  ['INSERT activities', { id: 'x', kind: 'wave', payload: {} }, null],
  [
    'INSERT activity_results',
    { activity_id: 'x', payload: { studentCode: 'a1', percents: [100] } },
    { t: 'result', activityId: 'x', studentCode: 'a1', percents: [100] },
  ],
  [
    'INSERT activity_results',
    { activity_id: 'x', payload: { studentCode: 'a1', percents: Array(13).fill(1) } },
    null,
  ],
  ['INSERT activity_results', { payload: { studentCode: 'a1', percents: [1] } }, null],
  ['INSERT homework', { id: 'x' }, null],
])('%s of %j means %j', (change, record, message) => {
  const [type, table] = change.split(' ')
  expect(messageFromChange({ data: { table, type, record } })).toEqual(message)
})

it('connects again when a lesson has not let it in', async () => {
  vi.useFakeTimers()
  vi.stubGlobal('window', new EventTarget())
  let token = 'ended'
  const cloud = {
    realtimeAuth: async () => ({ socketUrl: 'ws://base', anonKey: 'key', accessToken: token }),
    listOpenActivities: async () => [],
  } as unknown as CloudClient
  /** Lets in whoever shows the new token. */
  const openSocket = () => {
    const socket = {
      onopen: () => {},
      onmessage: (_: { data: string }) => {},
      close() {},
      send(text: string) {
        const { topic, event, payload } = JSON.parse(text)
        if (event !== 'phx_join') return
        const isIn = payload.access_token === 'new'
        const answer = isIn
          ? { event: 'system', payload: { extension: 'postgres_changes', status: 'ok' } }
          : { event: 'phx_reply', payload: { status: 'error', response: {} } }
        setTimeout(() => socket.onmessage({ data: JSON.stringify({ topic, ...answer }) }))
      },
    }
    setTimeout(() => socket.onopen())
    return socket as unknown as WebSocket
  }
  const transport = new RealtimeTransport({ cloud, classId: 'c', role: 'student', openSocket })
  const connection = vi.fn((isConnected: boolean) => {
    if (!isConnected) token = 'new'
  })
  await transport.start(() => {}, connection)
  await vi.advanceTimersByTimeAsync(5000)
  expect(connection.mock.calls).toEqual([[false], [true]])
  transport.stop()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})
