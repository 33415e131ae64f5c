import { expect, it } from 'vitest'
import { codeAddMessage } from './codeAddMessage'
import { pinLinkMessage } from './pinMessage'

it.each([
  [undefined, 1],
  [60, 1],
  [61, 2],
  [600, 10],
])('rounds a wait of %s seconds up to %i minutes', (retryAfterSeconds, min) => {
  const refusal = { ok: false, reason: 'locked', retryAfterSeconds } as const
  expect(codeAddMessage(refusal).values).toEqual({ min })
  expect(pinLinkMessage(refusal).values).toEqual({ min })
})

it('tells a child that is there already from one that nobody knows', () => {
  const known = { ok: true, status: 'already_yours', studentId: 's', studentCode: 'TVO_1' } as const
  expect(codeAddMessage(known)).toEqual({ key: 'odev.tuvo.already', kind: 'ok' })
  const unknown = { ok: false, reason: 'not_found' } as const
  expect(codeAddMessage(unknown)).toEqual({ key: 'odev.tuvo.notFound', kind: 'error' })
})
