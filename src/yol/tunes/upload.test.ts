import { expect, test } from 'vitest'
import type { CloudSession } from '../../cloud'
import { uploadYolTune } from './upload'

const tune = { week: 3, at: '2026-03-02T09:00:00.000Z', notes: [1, 2, 3, 1] }
const student = { role: 'student', student: { studentId: 's1' } } as CloudSession
const consentOf = (granted: boolean) => ({ I4: { granted, at: '', textVersion: '' } })

function receiver({ session = student, granted = true, isReachable = true } = {}) {
  const sent: unknown[] = []
  return {
    sent,
    enabled: true,
    getSession: () => session,
    myConsents: async () => consentOf(granted),
    async sendTune(...inputs: unknown[]) {
      if (!isReachable) throw new Error('offline')
      sent.push(inputs)
    },
  }
}

test('a tune leaves the device only when the parents have agreed to it', async () => {
  const agreed = receiver()
  expect(await uploadYolTune(tune, agreed, 'I4')).toBe('sent')
  expect(agreed.sent).toEqual([[3, [1, 2, 3, 1]]])

  const others = [
    receiver({ granted: false }),
    receiver({ session: { ...student, role: 'teacher' } }),
    { ...receiver(), enabled: false },
  ]
  for (const client of others) {
    expect(await uploadYolTune(tune, client, 'I4')).toBe('skipped')
    expect(client.sent).toEqual([])
  }
  expect(await uploadYolTune(tune, receiver({ isReachable: false }), 'I4')).toBe('failed')
})

test('as long as no consent stands for it, no tune leaves the device', async () => {
  const client = receiver()
  expect(await uploadYolTune(tune, client)).toBe('skipped')
  expect(client.sent).toEqual([])
})
