import type { ActivityDraft, LiveMessage } from '@tuvo/lessons'
import { expect, it, vi } from 'vitest'
import { CloudError, type CloudSession, useCloudSync } from '../cloud'
import { LocalTransport } from '../cloud/live/local'
import type { ConnectionListener, LiveHandler, LiveTransport } from '../cloud/live/transport'
import { useLiveStudent } from './liveStudent'

const student = useLiveStudent.getState
const game: ActivityDraft = {
  kind: 'home_game',
  payload: { rounds: 1, level: 'kutu', scaleId: 'major' },
}

it('joins a lesson on the same device, answers the teacher, and leaves', async () => {
  const heard: unknown[] = []
  const teacher = new LocalTransport('abc234')
  await teacher.start((message) => heard.push(message))
  const hello = { t: 'hello', studentCode: 's-07' }

  expect(await student().join(new LocalTransport('ABC234'), 's-07', 'ABC234')).toBe(true)
  await vi.waitFor(() => expect(heard).toEqual([hello]))
  await teacher.send({ t: 'ping' })
  await vi.waitFor(() => expect(heard).toEqual([hello, hello]))

  const { id } = await teacher.publishActivity(game)
  await vi.waitFor(() => expect(student().inbox).toMatchObject([{ isNew: true }]))
  student().open(id)
  expect(student()).toMatchObject({ openId: id, inbox: [{ isNew: false }] })
  student().beginRun(id, 1)
  student().reportRound(true)
  const result = { t: 'result', activityId: id, studentCode: 's-07', percents: [100] }
  await vi.waitFor(() => expect(heard).toContainEqual(result))

  student().leave()
  await vi.waitFor(() => expect(heard).toContainEqual({ t: 'bye', studentCode: 's-07' }))
  expect(student()).toMatchObject({ transport: null, studentCode: null, inbox: [], run: null })
  await expect(
    teacher.publishActivity({ ...game, payload: { rounds: 11 } } as never),
  ).rejects.toThrow()
  teacher.stop()
})

it('tells why a lesson cannot be joined, but not the next child', async () => {
  const transport = new LocalTransport('ABC234')
  vi.spyOn(transport, 'start').mockRejectedValue(new CloudError('unauthorized'))
  expect(await student().join(transport, 's-07', '3A')).toBe(false)
  expect(student()).toMatchObject({ transport: null, errorKey: 'cloud.error.unauthorized' })
  useCloudSync.setState({ session: { userId: 'next' } as CloudSession })
  expect(student().errorKey).toBeNull()
})

it('sends a result that was stuck as soon as the network is back', async () => {
  const sent: unknown[] = []
  let isOnline = false
  let tellConnection: ConnectionListener = () => {}
  const transport = {
    kind: 'realtime',
    start: async (handler: LiveHandler, listener: ConnectionListener) => {
      handler({ t: 'activity', activity: { ...game, id: 'a1', sentAt: 1 } })
      tellConnection = listener
    },
    send: async (message: LiveMessage) => {
      if (message.t === 'result' && !isOnline) throw new CloudError('offline')
      sent.push(message)
    },
    stop: () => {},
  } as unknown as LiveTransport

  await student().join(transport, 's-07', '3A')
  expect(student().isConnected).toBe(false)
  student().beginRun('a1', 1)
  student().reportRound(true)
  await vi.waitFor(() => expect(student().run?.sent).toBe('failed'))
  isOnline = true
  tellConnection(true)
  await vi.waitFor(() => expect(student().run?.sent).toBe('sent'))
  tellConnection(true)
  expect(student()).toMatchObject({ isConnected: true, inbox: [{ submitted: true }] })
  const result = { t: 'result', activityId: 'a1', studentCode: 's-07', percents: [100] }
  expect(sent).toEqual([{ t: 'hello', studentCode: 's-07' }, result])

  // The result isn't lost when the child leaves the lesson and joins it again to get a connection.
  isOnline = false
  expect(await student().submit('a1', [0])).toBe(false)
  await student().join(transport, 's-07', '3A')
  isOnline = true
  tellConnection(true)
  await vi.waitFor(() => expect(sent).toContainEqual({ ...result, percents: [0] }))
  student().leave()
})
