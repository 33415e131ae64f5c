import { createPrivateKey, X509Certificate } from 'node:crypto'
import { hostname, networkInterfaces } from 'node:os'
import { join } from 'node:path'
import { generate } from 'selfsigned'
import { readWhole, writeWhole } from './wholeFile'

// Tablets refuse longer ones, and those that aren't made for servers.
const YEARS_VALID = 2

/** Where the other devices of the room find this machine. */
export const networkAddresses = () =>
  Object.values(networkInterfaces())
    .flatMap((entries) => entries ?? [])
    .filter(({ family, internal }) => family === 'IPv4' && !internal)
    .map(({ address }) => address)

/** The name by which most devices of a network find this machine without anybody's help. */
export function networkName(): string[] {
  const [name = ''] = hostname().split('.')
  return /^[a-z0-9-]+$/i.test(name) && name !== 'localhost' ? [`${name.toLowerCase()}.local`] : []
}

export interface Certificate {
  cert: string
  key: string
}

/** The names for which a certificate was made: browsers trust it under no others. */
export const namesIn = (cert: string): string[] =>
  (new X509Certificate(cert).subjectAltName ?? '')
    .split(', ')
    .flatMap((entry) => entry.match(/^DNS:([\w.-]+)$/)?.[1] ?? [])

/** A certificate that was kept, and still holds. */
function keptIn(certFile: string, keyFile: string) {
  const [cert, key] = [readWhole(certFile), readWhole(keyFile)]
  if (!cert || !key) return undefined
  const known = new X509Certificate(cert)
  // Whatever came between the writing of the two, they may belong to different pairs.
  const isGood =
    known.checkPrivateKey(createPrivateKey(key)) && Date.parse(known.validTo) > Date.now()
  return {
    covers: (address: string) => known.checkIP(address) !== undefined,
    certificate: isGood && { cert, key },
  }
}

/**
 * The certificate of a data folder for where this machine is now. Each place keeps its own: the tablets
 * of a class have accepted theirs, and would warn of another one after an evening at home. The machine
 * `hasMoved` when it was never here.
 */
export async function ownCertificate(
  folder: string,
): Promise<{ certificate: Certificate; hasMoved: boolean }> {
  const addresses = ['127.0.0.1', ...networkAddresses()]
  // Further ones come and go, such as those of virtual machines.
  const here = addresses[1] ?? addresses[0]!
  const filesOf = (name: string) =>
    [join(folder, `${name}.pem`), join(folder, `${name}-key.pem`)] as const
  const first = keptIn(...filesOf('certificate'))
  const isElsewhere = first !== undefined && !first.covers(here)
  const [certFile, keyFile] = filesOf(isElsewhere ? `certificate-${here}` : 'certificate')
  const kept = isElsewhere ? keptIn(certFile, keyFile) : first
  if (kept?.certificate) return { certificate: kept.certificate, hasMoved: false }
  const hasMoved = isElsewhere && !kept
  const notAfterDate = new Date()
  notAfterDate.setFullYear(notAfterDate.getFullYear() + YEARS_VALID)
  const made = await generate([{ name: 'commonName', value: 'Ravelo' }], {
    algorithm: 'sha256',
    notAfterDate,
    extensions: [
      { name: 'basicConstraints', cA: true },
      { name: 'extKeyUsage', serverAuth: true },
      {
        name: 'subjectAltName',
        altNames: [
          ...['localhost', ...networkName()].map((value) => ({ type: 2, value }) as const),
          ...addresses.map((ip) => ({ type: 7, ip }) as const),
        ],
      },
    ],
  })
  writeWhole(certFile, made.cert)
  writeWhole(keyFile, made.private)
  return { certificate: { cert: made.cert, key: made.private }, hasMoved }
}
