import { isUsablePiece, type Piece } from '@tuvo/kiremo'
import type { PadLayout } from '@tuvo/theory'
import { openAppDb, writeRecord } from '../db'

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

export async function saveDraft(
  piece: Piece,
  settings: EditorSettings | undefined,
  savedSig: string,
): Promise<void> {
  const draft: DraftRecord = { id: 'current', piece, settings, savedSig, updatedAt: Date.now() }
  try {
    const db = await openAppDb()
    if (db) await writeRecord(db, 'draft', draft)
  } catch (error) {
    console.warn('Failed to save draft to IndexedDB:', error)
  }
}

/** A draft that the editor cannot use counts as none. */
export async function loadDraft(): Promise<DraftRecord | null> {
  try {
    const draft = await (await openAppDb())?.get('draft', 'current')
    if (!draft) return null
    if (!isUsablePiece(draft.piece)) throw new TypeError('The draft holds no usable piece')
    return draft
  } catch (error) {
    console.warn('Failed to load draft from IndexedDB:', error)
    return null
  }
}
