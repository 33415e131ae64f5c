import { MAX_FILE_TEXT, pieceToFile } from '@tuvo/kiremo'
import { downloadFile } from '../platform'
import { useEditorStore } from '../store/editor'
import { browserWindows, sendBridgeHandoff } from './bridge'
import { putHandoff, takeHandoff } from './database'
import { korvoAllowedOrigins, korvoPeerAddress, webOrigin } from './korvo'
import { type HandoffRecord, handoffRecordSchema, newHandoffId } from './record'

export type KorvoOutcome =
  { status: 'opened' } | { status: 'downloaded'; fileName: string } | { status: 'failed' }

export function downloadPieceText(text: string, fileName: string): void {
  downloadFile(new Blob([text], { type: 'application/json' }), fileName)
}

/** Gives the child the piece as a file, to be opened in Korvo by hand. */
function downloadInstead(text: string, title: string): KorvoOutcome {
  const fileName = `${title || 'parca'}.kiremo.json`
  downloadPieceText(text, fileName)
  return { status: 'downloaded', fileName }
}

async function sendOverBridge(record: HandoffRecord, peerAddress: string): Promise<boolean> {
  const status = await sendBridgeHandoff({
    target: 'korvo',
    record,
    peerAddress,
    allowedOrigins: korvoAllowedOrigins(),
    host: browserWindows,
  })
  if (status !== 'sent') console.warn('Korvo köprüsü kurulamadı, dosya indiriliyor:', status)
  return status === 'sent'
}

/** Leaves the record where a page of the same origin finds it, and opens that page. */
async function sendOverDatabase(record: HandoffRecord, address: string): Promise<boolean> {
  await putHandoff(record)
  const query = `?import=${encodeURIComponent(record.id)}`
  if (browserWindows.open(`${address.replace(/\/$/, '')}${query}`)) return true
  await takeHandoff(record.id)
  return false
}

/** Hands the open piece to Korvo; without an address, or where no window may open, as a file. */
export async function openInKorvo(): Promise<KorvoOutcome> {
  try {
    const { piece } = useEditorStore.getState()
    const text = JSON.stringify(pieceToFile(piece))
    if (text.length > MAX_FILE_TEXT) return { status: 'failed' }
    const record = handoffRecordSchema.parse({
      id: newHandoffId(),
      createdAt: Date.now(),
      target: 'korvo',
      file: text,
    })
    const address = korvoPeerAddress()
    if (!address) return downloadInstead(text, piece.title)
    const isBeside = webOrigin(address) === window.location.origin
    const isSent = await (isBeside ? sendOverDatabase : sendOverBridge)(record, address)
    return isSent ? { status: 'opened' } : downloadInstead(text, piece.title)
  } catch (error) {
    console.warn('Korvo’da açma başarısız:', error)
    return { status: 'failed' }
  }
}
