import { expect, it, vi } from 'vitest'
import { draftReady } from './draft'

it('brings the draft also after a try that failed', async () => {
  vi.doMock('./legacy', () => {
    throw new Error('network')
  })
  await expect(draftReady()).rejects.toThrow()
  vi.doMock('./legacy', () => ({ importLegacyStorage: async () => {} }))
  await draftReady()
  vi.doUnmock('./legacy')
})
