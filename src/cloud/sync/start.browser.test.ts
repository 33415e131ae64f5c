import { expect, test, vi } from 'vitest'
import { cloudClient } from '../client'
import { CloudError } from '../error'
import { type CloudSession, cloudSessionStore } from '../session'
import { setUpSync } from './start'

test('who signs out while the client can’t be loaded is not back at the next start', async () => {
  const session: CloudSession = {
    accessToken: 'a',
    refreshToken: 'r',
    expiresAt: 0,
    userId: 'child',
    isAnonymous: true,
    role: 'student',
    student: null,
  }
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
