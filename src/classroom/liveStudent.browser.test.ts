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

/** A lesson in which each result stays under way until the test says what becomes of it. */
function slowLesson() {
  const results: { percents: unknown; arrive(): void; fail(): void }[] = []
  let tellConnection: ConnectionListener = () => {}
  const transport = () =>
    ({
      kind: 'realtime',
      start: async (handler: LiveHandler, listener: ConnectionListener) => {
        handler({ t: 'activity', activity: { ...game, id: 'a1', sentAt: 1 } })
        tellConnection = listener
      },
      send: (message: LiveMessage) => {
        if (message.t !== 'result') return Promise.resolve()
        return new Promise<void>((arrive, reject) => {
          const fail = () => reject(new CloudError('offline'))
          results.push({ percents: message.percents, arrive, fail })
        })
      },
      stop: () => {},
    }) as unknown as LiveTransport
  return {
    results,
    connect: () => tellConnection(true),
    join: (studentCode = 's-07') => student().join(transport(), studentCode, '3A'),
  }
}

it('sends a result that was stuck as soon as the network is back', async () => {
  const { results, connect, join } = slowLesson()
  await join()
  expect(student().isConnected).toBe(false)
  student().beginRun('a1', 1)
  student().reportRound(true)
  results[0]!.fail()
  await vi.waitFor(() => expect(student().run?.sent).toBe('failed'))
  connect()
  results[1]!.arrive()
  await vi.waitFor(() => expect(student().run?.sent).toBe('sent'))
  connect()
  expect(student()).toMatchObject({ isConnected: true, inbox: [{ submitted: true }] })
  expect(results).toMatchObject([{ percents: [100] }, { percents: [100] }])
  student().leave()
})

it.each(['before', 'after'])(
  'loses no result that fails %s the child joins the lesson again to get a connection',
  async (time) => {
    const { results, connect, join } = slowLesson()
    await join()
    const isSent = student().submit('a1', [0])
    if (time === 'after') await join()
    results[0]!.fail()
    expect(await isSent).toBe(false)
    if (time === 'before') await join()
    connect()
    expect(results).toMatchObject([{ percents: [0] }, { percents: [0] }])
    results[1]!.arrive()
    await vi.waitFor(() => expect(student().inbox).toMatchObject([{ submitted: true }]))
    student().leave()
  },
)

it('neither sends nor reports an older result that fails once there is a newer one', async () => {
  const { results, connect, join } = slowLesson()
  await join()
  const older = student().submit('a1', [0])
  const newer = student().submit('a1', [100])
  results[1]!.arrive()
  await newer
  results[0]!.fail()
  await older
  expect(student().errorKey).toBeNull()
  connect()
  expect(results).toHaveLength(2)
  student().leave()
})

it.each(['arrive', 'fail'] as const)(
  'the next child has nothing to do with results that %s late',
  async (end) => {
    const { results, connect, join } = slowLesson()
    await join()
    const late = student().submit('a1', [100])
    useCloudSync.setState({ session: { userId: `after ${end}` } as CloudSession })
    await join('s-08')
    results[0]![end]()
    await late
    connect()
    expect(results).toHaveLength(1)
    expect(student()).toMatchObject({ errorKey: null, inbox: [{ submitted: false }] })
    student().leave()
  },
)
