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

/** The certificate of a data folder, made anew when this machine `hasMoved` to another address. */
export async function ownCertificate(
  folder: string,
): Promise<{ certificate: Certificate; hasMoved: boolean }> {
  const [certFile, keyFile] = [join(folder, 'certificate.pem'), join(folder, 'certificate-key.pem')]
  const addresses = ['127.0.0.1', ...networkAddresses()]
  let hasMoved = false
  const [cert, key] = [readWhole(certFile), readWhole(keyFile)]
  if (cert && key) {
    const known = new X509Certificate(cert)
    hasMoved = !addresses.every((address) => known.checkIP(address))
    const isValid = new Date(known.validTo).getTime() > Date.now()
    // Whatever came between the writing of the two, they may belong to different pairs.
    if (!hasMoved && isValid && known.checkPrivateKey(createPrivateKey(key)))
      return { certificate: { cert, key }, hasMoved }
  }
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
