import { currentHash, readQuery, removeQuery } from '../platform'
import { bridgeNonce, browserWindows, type ReceiveStatus, receiveBridgeRecord } from './bridge'
import { takeHandoff } from './database'
import { korvoAllowedOrigins } from './korvo'
import { stageKorvoClips } from './pendingImport'
import { acceptHandoff } from './record'

function showLibrary(): void {
  // Unlike a new history state, this also changes the screen when the app has started already.
  window.location.replace('#parcalar')
}

/** Takes a record that another page of this origin left for Ravelo. */
export async function importHandoffRecord(id: string): Promise<boolean> {
  try {
    const record = acceptHandoff(await takeHandoff(id), 'ravelo')
    return record !== null && stageKorvoClips(record.file).ok
  } catch (error) {
    console.warn('Ravelo handoff okunamadı:', error)
    return false
  }
}

export async function importHandoffFromQuery(): Promise<void> {
  const id = readQuery('import')
  if (!id) return
  removeQuery('import')
  if ((await importHandoffRecord(id)) && !currentHash()) showLibrary()
}

/** Asks the window that opened this one for the music it announced in the address. */
export async function receiveBridgeHandoff(): Promise<ReceiveStatus | undefined> {
  const nonce = bridgeNonce.safeParse(readQuery('bridge')).data
  if (!nonce) return undefined
  // While the music is on its way, the app adds its first screen to an address that names none.
  const isScreenNamed = currentHash() !== ''
  const status = await receiveBridgeRecord({
    target: 'ravelo',
    nonce,
    allowedOrigins: korvoAllowedOrigins(),
    opener: window.opener as Window | null,
    referrer: document.referrer,
    take: ({ file }) => stageKorvoClips(file).ok,
    host: browserWindows,
  })
  removeQuery('bridge')
  if (status === 'received' && !isScreenNamed) showLibrary()
  return status
}
