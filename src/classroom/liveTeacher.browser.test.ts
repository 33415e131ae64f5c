import type { ActivityDraft } from '@tuvo/lessons'
import { afterEach, expect, test, vi } from 'vitest'
import { CloudError, useCloudSync } from '../cloud'
import { LocalTransport } from '../cloud/live/local'
import type { LiveTransport } from '../cloud/live/transport'
import { useLiveStudent } from './liveStudent'
import { useLiveTeacher } from './liveTeacher'

const teacher = useLiveTeacher.getState
const student = useLiveStudent.getState
const taught = { id: 'c1', joinCode: 'ABC234', name: '2-A' }
const homeGame = (rounds: number): ActivityDraft => ({
  kind: 'home_game',
  payload: { rounds, level: 'kutu', scaleId: 'major' },
})
const joinLesson = () => student().join(new LocalTransport('abc234'), 's-07', 'ABC234')
const startLesson = () => teacher().start(taught, new LocalTransport(taught.joinCode))

afterEach(() => {
  student().leave()
  teacher().stop()
})

test('a lesson between two windows of one device', async () => {
  await joinLesson()
  await startLesson()
  await expect.poll(() => [...teacher().online]).toEqual(['s-07'])

  expect(await teacher().send(homeGame(2))).toBe(true)
  await expect.poll(() => student().inbox.length).toBe(1)
  const { id } = student().inbox[0]!.activity
  student().beginRun(id, 2)
  student().reportRound(true)
  student().reportRound(false)
  await expect.poll(() => teacher().activities[0]!.results.get('s-07')).toEqual([100, 0])

  // Who comes later finds what is open, and nothing else.
  await teacher().send(homeGame(3))
  await teacher().close(id)
  expect(teacher().activities.map(({ closed }) => closed)).toEqual([false, true])
  await expect.poll(() => student().inbox[1]?.closed).toBe(true)
  student().leave()
  await expect.poll(() => teacher().online.size).toBe(0)
  await joinLesson()
  await expect
    .poll(() => student().inbox.map(({ activity }) => activity.payload))
    .toEqual([homeGame(3).payload])

  await teacher().refreshOnline()
  await expect.poll(() => [...teacher().online]).toEqual(['s-07'])
  expect(await teacher().send(homeGame(11))).toBe(false)
  expect(teacher()).toMatchObject({ errorKey: 'cloud.error.server', activities: { length: 2 } })

  // Whoever still plays may finish.
  teacher().stop()
  await startLesson()
  await expect.poll(() => [...teacher().online]).toEqual(['s-07'])
  expect(student().inbox.map(({ closed }) => closed)).toEqual([false])
})

test('an earlier lesson that fails late leaves the newer one alone', async () => {
  let fail = (_: Error) => {}
  const stop = vi.fn()
  const slow = {
    kind: 'realtime',
    start: () => new Promise((_, reject) => (fail = reject)),
    stop,
  } as unknown as LiveTransport
  const earlier = teacher().start(taught, slow)
  await startLesson()
  fail(new CloudError('offline'))
  await earlier
  expect(stop).toHaveBeenCalled()
  expect(teacher()).toMatchObject({ classRef: taught, errorKey: null })

  const only = teacher().start(taught, slow)
  fail(new CloudError('offline'))
  await only
  expect(teacher()).toMatchObject({ transport: null, errorKey: 'cloud.error.offline' })
  expect(await teacher().send(homeGame(1))).toBe(false)
})

test('a teacher whom the server no longer knows does not wait for a connection', async () => {
  const checkSession = vi.fn(async () => {})
  useCloudSync.setState({ checkSession })
  const start: LiveTransport['start'] = async (_, tellConnection) => tellConnection?.(false)
  const refused = { start, send: async () => {}, stop() {} }
  await teacher().start(taught, refused as unknown as LiveTransport)
  expect(checkSession).toHaveBeenCalledOnce()
})
