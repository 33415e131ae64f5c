import { X509Certificate } from 'node:crypto'
import { mkdtempSync, rmSync, statSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { newAddresses, ownCertificate } from './certificate'

const machine = vi.hoisted(() => ({ addresses: [''] }))
vi.mock('node:os', async (load) => ({
  ...(await load<typeof import('node:os')>()),
  hostname: () => 'Okul-3.example.org',
  networkInterfaces: () => ({
    some: machine.addresses.map((address) => ({ family: 'IPv4', internal: false, address })),
  }),
}))

let folder: string
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'ravelo-places-'))
})
afterEach(() => rmSync(folder, { recursive: true }))

it('keeps the certificate that a class has accepted, wherever the machine goes', async () => {
  machine.addresses = ['192.168.1.20']
  const accepted = await ownCertificate(folder)
  expect(new X509Certificate(accepted.cert).subjectAltName).toBe(
    'DNS:localhost, DNS:okul-3.local, IP Address:127.0.0.1, IP Address:192.168.1.20',
  )
  expect(statSync(join(folder, 'certificate-key.pem')).mode & 0o077).toBe(0)
  for (const addresses of [['10.0.0.5'], ['172.17.0.1', '192.168.1.20'], []]) {
    machine.addresses = addresses
    expect(await ownCertificate(folder)).toEqual(accepted)
  }
})

it('renews a certificate before it ends, and tells, as tablets may trust the old one', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() - 715 * 86_400_000 })
  const old = await ownCertificate(folder).finally(() => vi.useRealTimers())
  const renewed = await ownCertificate(folder)
  expect(renewed).toMatchObject({ isRenewed: true })
  expect(renewed.cert).not.toBe(old.cert)
  expect(await ownCertificate(folder)).toEqual({ ...renewed, isRenewed: false })
})

it('names each new address once, as tablets have to sign in there anew', () => {
  const starts = [
    { has: ['192.168.1.20'], isNew: [] },
    { has: ['10.0.0.5'], isNew: ['10.0.0.5'] },
    { has: ['172.17.0.1', '192.168.1.20'], isNew: ['172.17.0.1'] },
    { has: ['10.0.0.5'], isNew: [] },
  ]
  for (const { has, isNew } of starts) {
    machine.addresses = has
    expect(newAddresses(folder)).toEqual(isNew)
  }
})
