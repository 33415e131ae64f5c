import { expect, test, vi } from 'vitest'
import { putSetting } from '../../db'
import { syncStateKey } from '../../drawer/stored'
import { createBackendClient } from '../api'
import { cloudClient } from '../client'
import { CloudError } from '../error'
import { type CloudSession, cloudSessionStore } from '../session'
import type { SyncView } from './engine'
import { enqueuePieceOp } from './queue'
import { setUpSync } from './start'
import { EMPTY_SYNC_STATE } from './state'

const session: CloudSession = {
  accessToken: 'a',
  refreshToken: 'r',
  expiresAt: 0,
  userId: 'child',
  isAnonymous: true,
  role: 'student',
  student: null,
}

test('who signs out while the client can’t be loaded is not back at the next start', async () => {
  await cloudSessionStore.save(session)
  vi.spyOn(console, 'warn').mockReturnValue()
  const unloaded = () => Promise.reject(new CloudError('offline'))
  Object.assign(cloudClient, { restore: unloaded, signOut: unloaded })
  const show = vi.fn()
  const { engine, restore } = setUpSync(show)
  await restore()
  expect(show).toHaveBeenCalledWith(expect.objectContaining({ session }))
  await engine.signOut()
  await expect.poll(() => cloudSessionStore.load()).toBeNull()
})

test('who follows a link that has ended comes to the sign-in screen', async () => {
  window.location.hash = '#error=access_denied&error_code=otp_expired&sb='
  await setUpSync(vi.fn()).restore()
  expect(window.location.hash).toBe('#giris')
})

test('a child that comes back from another window sees that a piece waits to be sent', async () => {
  const unanswered = () => Promise.reject(new CloudError('offline'))
  const client = { getSession: () => session, restore: async () => session }
  Object.assign(cloudClient, client, { listRemotePieces: unanswered })
  const view: Partial<SyncView> = {}
  await setUpSync((change) => Object.assign(view, change)).restore()
  const state = enqueuePieceOp(EMPTY_SYNC_STATE, 'a', 'put', 1)
  await putSetting(syncStateKey(session.userId), state)
  window.dispatchEvent(new Event('focus'))
  await expect.poll(() => view.sync?.queue).toEqual(state.queue)
})

test.each(['student', 'parent'] as const)(
  'the sign-in of a %s that the backend refuses late ends on the screen, too',
  async (role) => {
    await cloudSessionStore.save({ ...session, role })
    let refuse = () => {}
    const refused = new Promise<Response>((resolve) => {
      refuse = () => resolve(new Response('', { status: 400 }))
    })
    const client = createBackendClient({
      config: { url: 'https://base.example', anonKey: 'public-key' },
      store: cloudSessionStore,
      fetchImpl: async () => (await refused).clone(),
      now: Date.now,
    })
    Object.assign(cloudClient, client)
    const view: Partial<SyncView> = {}
    await setUpSync((change) => Object.assign(view, change)).restore()
    expect(view.session?.role).toBe(role)
    refuse()
    await expect.poll(() => view.session).toBeNull()
  },
)
