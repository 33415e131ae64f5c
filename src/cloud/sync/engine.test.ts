import { expect, it } from 'vitest'
import { CloudError } from '../error'
import type { CloudSession } from '../session'
import { SyncEngine } from './engine'
import { EMPTY_SYNC_STATE, type SyncState } from './state'

const session = { userId: 'teacher', role: 'teacher', student: null } as CloudSession

/** A window of a device without a network. */
function openWindow(settings: Map<string, unknown>) {
  let sync: SyncState = EMPTY_SYNC_STATE
  const offline = () => Promise.reject(new CloudError('offline'))
  const engine = new SyncEngine({
    client: {
      getSession: () => session,
      signOut: async () => {},
      isSignInKnown: offline,
      pushPiece: offline,
      pullPiece: offline,
      listRemotePieces: offline,
      deleteRemotePiece: offline,
    },
    settings: {
      get: async (key) => settings.get(key),
      change: async (key, change) => settings.set(key, change(settings.get(key))),
    },
    handOver: async () => undefined,
    library: { read: async () => null, replace: async () => true },
    now: () => 1,
    show: (change) => {
      if (change.sync) sync = change.sync
    },
  })
  return { engine, queued: () => sync.queue.map(({ pieceId }) => pieceId) }
}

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
