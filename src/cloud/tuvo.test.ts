import { expect, it, vi } from 'vitest'
import { signInWithChildCode } from './tuvo'

it('tells a child that types its code when the server gives no answer', async () => {
  vi.useFakeTimers()
  vi.stubEnv('VITE_CLOUD_URL', 'https://base.example')
  vi.stubEnv('VITE_CLOUD_KEY', 'public-key')
  vi.stubGlobal(
    'fetch',
    (_: string, { signal }: RequestInit) =>
      new Promise((_, reject) => signal?.addEventListener('abort', reject)),
  )
  const result = signInWithChildCode('1234 5678')
  await vi.advanceTimersByTimeAsync(15_000)
  expect(await result).toEqual({ ok: false, message: 'Bağlantı kurulamadı.' })
})
