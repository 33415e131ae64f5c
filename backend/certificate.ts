import { createPrivateKey, X509Certificate } from 'node:crypto'
import { hostname, networkInterfaces } from 'node:os'
import { join } from 'node:path'
import { generate } from 'selfsigned'
import { readWhole, writeWhole } from './disk'

// Tablets refuse certificates that last longer, and those that aren't marked as a server's.
const YEARS_VALID = 2
/** It must not end while a server runs for weeks. */
const RENEWED_BEFORE_MS = 30 * 86_400_000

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

interface OwnCertificate extends Certificate {
  /** It takes the place of another one, which tablets may trust. */
  isRenewed: boolean
}

/** The names for which a certificate was made: browsers trust it under no others. */
export const namesIn = (cert: string): string[] =>
  (new X509Certificate(cert).subjectAltName ?? '')
    .split(', ')
    .flatMap((entry) => entry.match(/^DNS:([\w.-]+)$/)?.[1] ?? [])

/** A certificate that was kept, unless it ends soon. */
function keptIn(certFile: string, keyFile: string): Certificate | undefined {
  const [cert, key] = [readWhole(certFile), readWhole(keyFile)]
  if (!cert || !key) return undefined
  const known = new X509Certificate(cert)
  // The two files may belong to different pairs, if only one could be written.
  const isGood =
    known.checkPrivateKey(createPrivateKey(key)) &&
    Date.parse(known.validTo) > Date.now() + RENEWED_BEFORE_MS
  return isGood ? { cert, key } : undefined
}

/**
 * The certificate of a data folder. It is kept also when this machine gets another address: whoever
 * has continued past the browser's warning is only warned again when the certificate changes.
 */
export async function ownCertificate(folder: string): Promise<OwnCertificate> {
  const [certFile, keyFile] = [join(folder, 'certificate.pem'), join(folder, 'certificate-key.pem')]
  const kept = keptIn(certFile, keyFile)
  if (kept) return { ...kept, isRenewed: false }
  const isRenewed = readWhole(certFile) !== undefined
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
          ...['127.0.0.1', ...networkAddresses()].map((ip) => ({ type: 7, ip }) as const),
        ],
      },
    ],
  })
  writeWhole(certFile, made.cert)
  writeWhole(keyFile, made.private)
  return { cert: made.cert, key: made.private, isRenewed }
}

/**
 * The addresses that this machine didn't have at any earlier start. To a browser each is another
 * place, where the tablets have to sign in anew.
 */
export function newAddresses(folder: string): string[] {
  const file = join(folder, 'addresses.json')
  const text = readWhole(file)
  const known = text ? (JSON.parse(text) as string[]) : []
  const found = networkAddresses().filter((address) => !known.includes(address))
  if (found.length > 0) writeWhole(file, JSON.stringify([...known, ...found]))
  return text ? found : []
}
