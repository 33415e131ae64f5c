import { isUsablePiece, newPieceId, type Piece, pieceHasNotes, saveSignature } from '@tuvo/kiremo'
import type { PadLayout } from '@tuvo/theory'
import type { IDBPDatabase } from 'idb'
import { openAppDb, savePieceRecord, writeRecord } from '../db'

export interface EditorSettings {
  showNumbers: boolean
  showPatterns: boolean
  clickEnabled: boolean
  /** 0 to 1. */
  volume: number
  padLayout: PadLayout
  recordMode: boolean
}

/** What the editor comes back with after a restart. */
export interface DraftRecord {
  id: 'current'
  piece: Piece
  /** Absent in a draft taken over from the old single-page editor. */
  settings?: EditorSettings
  savedSig: string
  /** Milliseconds since 1970. */
  updatedAt: number
}

/** Whether a draft may lie there that could not be read at the start. */
let isDraftUnread = false
let rescue = Promise.resolve()

/** The unsaved piece of the last visit moves to the library before the new draft covers it. */
async function rescueUnreadDraft(db: IDBPDatabase): Promise<void> {
  const draft: DraftRecord | undefined = await db.get('draft', 'current')
  if (!draft || !isUsablePiece(draft.piece)) return
  const { piece, savedSig } = draft
  if (pieceHasNotes(piece) && saveSignature(piece) !== savedSig)
    await savePieceRecord({ ...piece, id: newPieceId() })
}

export async function saveDraft(
  piece: Piece,
  settings: EditorSettings | undefined,
  savedSig: string,
): Promise<void> {
  const draft: DraftRecord = { id: 'current', piece, settings, savedSig, updatedAt: Date.now() }
  try {
    const db = await openAppDb()
    if (!db) return
    if (isDraftUnread) {
      isDraftUnread = false
      rescue = rescueUnreadDraft(db).catch((error) =>
        console.warn('The last draft could not be kept:', error),
      )
    }
    await rescue
    await writeRecord(db, 'draft', draft)
  } catch (error) {
    console.warn('Failed to save draft to IndexedDB:', error)
  }
}

async function readDraft(): Promise<DraftRecord | undefined> {
  try {
    return await (await openAppDb())?.get('draft', 'current')
  } catch (error) {
    isDraftUnread = true
    throw error
  }
}

/** A draft that the editor cannot use counts as none. */
export async function loadDraft(): Promise<DraftRecord | null> {
  try {
    const draft = await readDraft()
    if (!draft) return null
    if (!isUsablePiece(draft.piece)) throw new TypeError('The draft holds no usable piece')
    return draft
  } catch (error) {
    console.warn('Failed to load draft from IndexedDB:', error)
    return null
  }
}
