import {
  buildLibraryRecord,
  isUsablePiece,
  type LibraryRecord,
  newPieceId,
  type Piece,
  pieceHasNotes,
  saveSignature,
} from '@tuvo/kiremo'
import type { PadLayout } from '@tuvo/theory'
import type { IDBPDatabase } from 'idb'
import { openAppDb, writeRecord } from '../db'
import { safeStorage } from '../platform'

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
  /** The window that wrote it. */
  window?: string
}

// All windows share one draft. Before a window writes over a draft that it doesn't know, as another
// window wrote it or as it could not be read at the start, it moves that draft to the library.
const WINDOW_ID = newPieceId()
/** The time stamp of the draft that this window last read or wrote. */
let knownStamp: number | undefined
let rescue = Promise.resolve()

/** Names the window that used the draft last. Asking the database before each write is too slow. */
const LAST_WINDOW_KEY = 'ravelo.draft.window'
const takeDraft = () => safeStorage.write(LAST_WINDOW_KEY, WINDOW_ID)

const rescuedId = (window: string) => `taslak-${window}`
/** The id in the library of this window's unsaved work, once another window has moved it there. */
export const OWN_RESCUED_ID = rescuedId(WINDOW_ID)

async function rescueOtherWork(db: IDBPDatabase): Promise<void> {
  const draft: DraftRecord | undefined = await db.get('draft', 'current')
  if (!draft || draft.updatedAt === knownStamp || !isUsablePiece(draft.piece)) return
  const { piece, savedSig, window = newPieceId() } = draft
  if (!pieceHasNotes(piece) || saveSignature(piece) === savedSig) return
  const record = buildLibraryRecord({ ...piece, id: rescuedId(window) }, Date.now())
  const rescued: LibraryRecord = { ...record, draftOf: piece.id }
  await writeRecord(db, 'pieces', rescued)
}

/** The draft as this window is about to write it. */
export function draftRecord(
  piece: Piece,
  settings: EditorSettings | undefined,
  savedSig: string,
): DraftRecord {
  const updatedAt = Date.now()
  knownStamp = updatedAt
  return { id: 'current', piece, settings, savedSig, updatedAt, window: WINDOW_ID }
}

let lastWrite = Promise.resolve()

/** Resolves when the draft is in the database as the editor last left it. */
export const whenDraftSaved = () => lastWrite

export function saveDraft(
  piece: Piece,
  settings: EditorSettings | undefined,
  savedSig: string,
): Promise<void> {
  lastWrite = writeDraft(piece, settings, savedSig)
  return lastWrite
}

/** Another window's unsaved work moves to the library, before this one writes over its draft. */
export async function keepOtherWork(): Promise<void> {
  const db = await openAppDb()
  if (db && safeStorage.read(LAST_WINDOW_KEY) !== WINDOW_ID) {
    takeDraft()
    rescue = rescueOtherWork(db).catch((error) =>
      console.warn('Kaydedilmemiş diğer çalışma saklanamadı:', error),
    )
  }
  await rescue
}

async function writeDraft(
  piece: Piece,
  settings: EditorSettings | undefined,
  savedSig: string,
): Promise<void> {
  try {
    const db = await openAppDb()
    if (!db) return
    await keepOtherWork()
    await writeRecord(db, 'draft', draftRecord(piece, settings, savedSig))
  } catch (error) {
    console.warn('Failed to save draft to IndexedDB:', error)
  }
}

async function readDraft(): Promise<DraftRecord | undefined> {
  // If reading fails, the draft counts as another window's.
  safeStorage.remove(LAST_WINDOW_KEY)
  const draft: DraftRecord | undefined = await (await openAppDb())?.get('draft', 'current')
  knownStamp = draft?.updatedAt
  takeDraft()
  return draft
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
