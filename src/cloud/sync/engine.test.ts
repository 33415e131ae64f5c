import { buildLibraryRecord, firstPiece } from '@tuvo/kiremo'
import { expect, it, vi } from 'vitest'
import { CloudError } from '../error'
import type { CloudSession } from '../session'
import { SyncEngine, type SyncParts } from './engine'
import { EMPTY_SYNC_STATE, type SyncState, type SyncStatus } from './state'

const session = { userId: 'teacher', role: 'teacher', student: null } as CloudSession

/** A window of a device, without a network unless a client answers. */
function openWindow(
  settings: Map<string, unknown>,
  client: Partial<SyncParts['client']> = {},
  read: SyncParts['library']['read'] = async () => null,
  handOver: SyncParts['handOver'] = async () => undefined,
) {
  let sync: SyncState = EMPTY_SYNC_STATE
  let status: SyncStatus = 'idle'
  const offline = () => Promise.reject(new CloudError('offline'))
  const engine = new SyncEngine({
    client: {
      restore: async () => session,
      getSession: () => session,
      isDeleted: () => false,
      signOut: async () => {},
      isSignInKnown: offline,
      pushPiece: offline,
      pullPiece: offline,
      listRemotePieces: offline,
      deleteRemotePiece: offline,
      ...client,
    },
    settings: {
      get: async (key) => settings.get(key),
      async change(key, change) {
        const value = change(settings.get(key))
        return settings.set(key, value).get(key) === value
      },
    },
    handOver,
    library: { read, replace: async () => true },
    now: () => 1,
    show: (change) => {
      if (change.sync) sync = change.sync
      if (change.status) status = change.status
    },
  })
  return {
    engine,
    queued: () => sync.queue.map(({ pieceId }) => pieceId),
    conflicts: () => sync.conflicts,
    status: () => status,
  }
}

it('tells a deleted child that it has left, and not that anything waits for it', async () => {
  const left: unknown[] = []
  for (const isDeleted of [false, true]) {
    const client = {
      isDeleted: () => isDeleted,
      isSignInKnown: async () => false,
      listRemotePieces: async () => [],
    }
    const { engine, status } = openWindow(new Map(), client, undefined, async (_, how) => {
      left.push(how)
      return undefined
    })
    await engine.start(async () => session)
    await expect.poll(status).toBe('synced')
    await engine.checkSession()
  }
  expect(left).toEqual(['signedOut', 'ended', 'signedOut', 'signedOut'])
})

it('forgets nothing that another window of the device has noted', async () => {
  const meta = { a: 1, b: 1, c: 1 }
  const settings = new Map<string, unknown>([['syncState:teacher', { ...EMPTY_SYNC_STATE, meta }]])
  const windows = [openWindow(settings), openWindow(settings)] as const
  for (const { engine } of windows) await engine.start(async () => session)
  await windows[0].engine.queuePiece('a', 'delete')
  await windows[1].engine.queuePiece('b', 'delete')
  await windows[0].engine.queuePiece('c', 'delete')
  expect(windows[0].queued()).toEqual(['a', 'b', 'c'])
})

it('undoes nothing that another window has saved while this one was starting', async () => {
  const settings = new Map<string, unknown>([
    ['syncState:teacher', { ...EMPTY_SYNC_STATE, meta: { a: 1 } }],
  ])
  const read = async (id: string) => buildLibraryRecord({ ...firstPiece(), id }, 0)
  const { engine, queued } = openWindow(settings, {}, read)
  let restore = (_: CloudSession) => {}
  const restored = new Promise<CloudSession>((resolve) => {
    restore = resolve
  })
  const started = engine.start(() => restored)
  const deleted = engine.queuePiece('a', 'delete')
  const entry = { pieceId: 'a', op: 'put', baseRevision: 1, queuedAt: 1 }
  settings.set('syncState:teacher', { ...EMPTY_SYNC_STATE, meta: { a: 1 }, queue: [entry] })
  restore(session)
  await Promise.all([started, deleted])
  expect(queued()).toEqual(['a'])
  expect(settings.get('syncState:teacher')).toMatchObject({ queue: [{ op: 'put' }] })
})

it('never says that all pieces are on the server while one has just been saved', async () => {
  const { engine, status } = openWindow(new Map(), { listRemotePieces: async () => [] })
  await engine.start(async () => session)
  await expect.poll(status).toBe('synced')
  const queued = engine.queuePiece('a', 'put')
  expect(status()).toBe('idle')
  await queued
  await expect.poll(status).toBe('synced')
})

it('sends all that is missing once the backend has gone back to a copy', async () => {
  const settings = new Map([['syncState:teacher', { ...EMPTY_SYNC_STATE, meta: { a: 5, b: 6 } }]])
  const remote = new Map([
    ['a', 5],
    ['b', 6],
  ])
  const client: Partial<SyncParts['client']> = {
    isSignInKnown: async () => true,
    listRemotePieces: async () => [...remote].map(([id, revision]) => ({ id, revision }) as never),
    async pushPiece({ id }, base) {
      const remoteRevision = remote.get(id)
      if (remoteRevision && remoteRevision !== base) return { kind: 'conflict', remoteRevision }
      remote.set(id, 7)
      return { kind: 'ok', revision: 7 }
    },
  }
  const read = async (id: string) => buildLibraryRecord({ ...firstPiece(), id }, 0)
  const { engine, status, conflicts } = openWindow(settings, client, read)
  await engine.start(async () => session)
  await expect.poll(status).toBe('synced')
  remote.set('a', 2)
  remote.delete('b')
  await engine.queuePiece('a', 'put')
  await expect
    .poll(() => [...remote])
    .toEqual([
      ['a', 7],
      ['b', 7],
    ])
  expect(conflicts()).toEqual([])
})

it.each([
  ['comes', 'first'],
  ['gets lost', 'first'],
  ['comes', 'second'],
  ['gets lost', 'second'],
])(
  'deletes a piece again that arrives after its deletion: the answer %s during the %s sign-in',
  async (answer, account) => {
    const settings = new Map<string, unknown>()
    const pieces = new Map([['a', buildLibraryRecord({ ...firstPiece(), id: 'a' }, 0)]])
    const remote = new Set<string>()
    const signedIn = (userId: string) =>
      ({ userId, role: 'student', student: { studentId: 'child' } }) as CloudSession
    let child = signedIn('first')
    let arrive = () => {}
    const client: Partial<SyncParts['client']> = {
      getSession: () => child,
      isSignInKnown: async () => true,
      listRemotePieces: async () => [],
      pushPiece: ({ id }) =>
        new Promise((resolve, reject) => {
          arrive = () => {
            remote.add(id)
            if (answer === 'comes') resolve({ kind: 'ok', revision: 1 })
            else reject(new CloudError('offline'))
          }
        }),
      deleteRemotePiece: async (id) => void remote.delete(id),
    }
    const open = () =>
      openWindow(
        settings,
        client,
        async (id) => pieces.get(id) ?? null,
        async (next) => {
          const state = settings.get('syncState:first')
          settings.delete('syncState:first')
          if (state) settings.set(`syncState:${next!.userId}`, state)
          return undefined
        },
      )
    const { engine, status } = open()
    await engine.start(async () => child)
    await expect.poll(status).toBe('synced')
    await engine.queuePiece('a', 'put')
    await expect
      .poll(() => settings.get('syncState:first'))
      .toMatchObject({ sent: { a: [expect.any(String)] } })
    child = signedIn(account)
    await engine.adoptSession(child)
    pieces.clear()
    await engine.queuePiece('a', 'delete')
    const other = open()
    await other.engine.start(async () => child)
    await expect.poll(other.status).toBe('synced')
    arrive()
    await expect.poll(() => [...remote]).toEqual([])
  },
)

it('sends nothing again that another window has sent since the backend was asked for its list', async () => {
  const settings = new Map([['syncState:teacher', { ...EMPTY_SYNC_STATE, meta: { a: 3 } }]])
  let list = (_: never[]) => {}
  const listRemotePieces = vi.fn(() => new Promise<never[]>((resolve) => (list = resolve)))
  const pushPiece = vi.fn()
  const read = async (id: string) => buildLibraryRecord({ ...firstPiece(), id }, 0)
  const { engine, status } = openWindow(settings, { listRemotePieces, pushPiece }, read)
  await engine.start(async () => session)
  await expect.poll(() => listRemotePieces.mock.calls.length).toBe(1)
  settings.set('syncState:teacher', { ...EMPTY_SYNC_STATE, meta: { a: 4 } })
  list([{ id: 'a', revision: 3 } as never])
  await expect.poll(status).toBe('synced')
  expect(pushPiece).not.toHaveBeenCalled()
})

it('sends what another window has noted, which is closed by now', async () => {
  const settings = new Map<string, unknown>()
  const pushed: string[] = []
  const client: Partial<SyncParts['client']> = {
    isSignInKnown: async () => true,
    listRemotePieces: async () => [],
    async pushPiece({ id }) {
      pushed.push(id)
      return { kind: 'ok', revision: 1 }
    },
  }
  const read = async (id: string) => buildLibraryRecord({ ...firstPiece(), id }, 0)
  const window = openWindow(settings, client, read)
  await window.engine.start(async () => session)
  await expect.poll(window.status).toBe('synced')
  const other = openWindow(settings, {}, read)
  await other.engine.start(async () => session)
  await other.engine.queuePiece('a', 'put')
  await expect.poll(other.status).toBe('offline')
  await window.engine.runNow()
  expect(pushed).toEqual(['a'])
})

it('sends each piece once on a tablet that is too full to note it', async () => {
  const queue = ['a', 'b'].map((pieceId) => ({
    pieceId,
    op: 'put',
    baseRevision: null,
    queuedAt: 1,
  }))
  const settings = new Map([['syncState:teacher', { ...EMPTY_SYNC_STATE, queue }]])
  vi.spyOn(settings, 'set').mockReturnValue(settings)
  const pushed: string[] = []
  const client: Partial<SyncParts['client']> = {
    listRemotePieces: async () => [],
    async pushPiece({ id }) {
      pushed.push(id)
      if (pushed.length > 9) throw new CloudError('offline')
      return { kind: 'ok', revision: 1 }
    },
  }
  const read = async (id: string) => buildLibraryRecord({ ...firstPiece(), id }, 0)
  const { engine, status } = openWindow(settings, client, read)
  await engine.start(async () => session)
  await expect.poll(status).toBe('synced')
  expect(pushed).toEqual(['a', 'b'])
})
