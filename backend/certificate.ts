import { X509Certificate } from 'node:crypto'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { networkInterfaces } from 'node:os'
import { join } from 'node:path'
import { generate } from 'selfsigned'

// Tablets refuse longer ones, and those that aren't made for servers.
const YEARS_VALID = 2

/** Where the other devices of the room find this machine. */
export const networkAddresses = () =>
  Object.values(networkInterfaces())
    .flatMap((entries) => entries ?? [])
    .filter(({ family, internal }) => family === 'IPv4' && !internal)
    .map(({ address }) => address)

export interface Certificate {
  cert: string
  key: string
}

/** The names for which a certificate was made: browsers trust it under no others. */
export const namesIn = (cert: string): string[] =>
  (new X509Certificate(cert).subjectAltName ?? '')
    .split(', ')
    .flatMap((entry) => entry.match(/^DNS:([\w.-]+)$/)?.[1] ?? [])

function covers(cert: string, addresses: string[]): boolean {
  const certificate = new X509Certificate(cert)
  const isValid = new Date(certificate.validTo).getTime() > Date.now()
  return isValid && addresses.every((address) => certificate.checkIP(address) !== undefined)
}

/** The certificate of a data folder, made anew when this machine has got another address. */
export async function ownCertificate(folder: string): Promise<Certificate> {
  const [certFile, keyFile] = [join(folder, 'certificate.pem'), join(folder, 'certificate-key.pem')]
  const addresses = ['127.0.0.1', ...networkAddresses()]
  if (existsSync(certFile) && existsSync(keyFile)) {
    const cert = readFileSync(certFile, 'utf8')
    if (covers(cert, addresses)) return { cert, key: readFileSync(keyFile, 'utf8') }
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
          { type: 2, value: 'localhost' },
          ...addresses.map((ip) => ({ type: 7, ip }) as const),
        ],
      },
    ],
  })
  writeFileSync(certFile, made.cert)
  writeFileSync(keyFile, made.private, { mode: 0o600 })
  return { cert: made.cert, key: made.private }
}
