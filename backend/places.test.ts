import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, it, vi } from 'vitest'
import { ownCertificate } from './certificate'

const machine = vi.hoisted(() => ({ addresses: [''] }))
vi.mock('node:os', async (load) => ({
  ...(await load<typeof import('node:os')>()),
  networkInterfaces: () => ({
    wifi: machine.addresses.map((address) => ({ family: 'IPv4', internal: false, address })),
  }),
}))

it('keeps the certificate that a class has accepted, wherever the machine was meanwhile', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'ravelo-places-'))
  const goTo = (...addresses: string[]) => {
    machine.addresses = addresses
    return ownCertificate(folder)
  }
  const school = await goTo('192.168.1.20')
  expect((await goTo('10.0.0.5')).hasMoved).toBe(true)
  expect(await goTo('192.168.1.20', '172.17.0.1')).toEqual(school)
  expect((await goTo('10.0.0.5')).hasMoved).toBe(false)
  rmSync(folder, { recursive: true })
})
