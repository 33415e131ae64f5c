import { buildLibraryRecord, firstPiece } from '@tuvo/kiremo'
import { expect, test, vi } from 'vitest'
import { putRecord, putSetting } from '../db'
import { cloudClient } from './client'
import type { CloudSession } from './session'
import { useCloudSync } from './sync'

test('a child whose tablet could not be read at first sends its pieces all the same', async () => {
  const session = { userId: 'teacher', role: 'teacher', student: null } as CloudSession
  const pushPiece = vi.fn(async () => ({ kind: 'ok', revision: 1 }) as const)
  Object.assign(cloudClient, {
    enabled: true,
    getSession: () => session,
    restore: async () => session,
    listRemotePieces: async () => [],
    pushPiece,
  })
  const sync = useCloudSync.getState
  await putSetting('syncAccount:old', 'user')
  await putRecord('pieces', buildLibraryRecord({ ...firstPiece(), id: 'p' }, 1))
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.spyOn(IDBObjectStore.prototype, 'clear').mockImplementationOnce(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  await sync().init()
  expect(sync().session).toBeNull()

  window.dispatchEvent(new Event('online'))
  await expect.poll(() => sync().session).toEqual(session)
  await sync().queuePiece('p', 'put')
  await expect.poll(() => pushPiece.mock.calls.length, { timeout: 3000 }).toBe(1)
})
