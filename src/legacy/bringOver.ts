import { buildLibraryRecord, type LibraryRecord, newPieceId, type Piece } from '@tuvo/kiremo'
import { openAppDb, type SetRecord } from '../db'
import { isRecord, readJson } from '../platform'
import { type DraftRecord, loadDraft } from '../store/editorDraft'
import { convertLegacyPiece } from './convertPiece'
import { legacyDictationSet } from './dictationSet'
import { LEGACY_IMPORTED, legacyKeys } from './keys'

/** The record of a piece. A damaged one gives none, so that it doesn't hold back the others. */
function recordOf(piece: Piece, updatedAt: number): LibraryRecord[] {
  try {
    return [buildLibraryRecord(piece, updatedAt)]
  } catch (error) {
    console.warn('Parça kaydedilemedi:', error)
    return []
  }
}

function oldPieces(): LibraryRecord[] {
  const entries = readJson(legacyKeys.pieces)
  if (!Array.isArray(entries)) return []
  return entries.flatMap((entry: unknown, index) => {
    if (!isRecord(entry) || !isRecord(entry.state)) return []
    const { name, code, updated, state } = entry
    const named = {
      ...state,
      title: typeof name === 'string' ? name : '',
      code: typeof code === 'string' ? code : '',
    }
    const piece = convertLegacyPiece(named, newPieceId(), `Parça ${index + 1}`)
    return piece ? recordOf(piece, typeof updated === 'number' ? updated : Date.now()) : []
  })
}

async function oldDraft(): Promise<DraftRecord | null> {
  const draft = readJson(legacyKeys.draft)
  if (!isRecord(draft) || (await loadDraft())) return null
  const piece = convertLegacyPiece(draft, newPieceId(), 'Parça')
  return piece && { id: 'current', piece, savedSig: '', updatedAt: Date.now() }
}

function oldDictationSet(): SetRecord | null {
  const set = legacyDictationSet(readJson(legacyKeys.dictation), 'Dikte seti')
  return set && { id: newPieceId(), updatedAt: Date.now(), set }
}

/**
 * Brings over everything or nothing; after a failure the next start tries again. Several windows
 * that start together bring it over only once.
 */
export async function bringOverLegacyData(): Promise<number> {
  const db = await openAppDb()
  if (!db) return 0
  const pieces = oldPieces()
  const draft = await oldDraft()
  const set = oldDictationSet()

  const stores = ['settings', 'pieces', 'draft', 'sets']
  const transaction = db.transaction(stores, 'readwrite', { durability: 'strict' })
  const put = (store: string, record: object) => transaction.objectStore(store).put(record)
  const isDone = (await transaction.objectStore('settings').get(LEGACY_IMPORTED))?.value === true
  if (isDone) return 0
  await Promise.all([
    ...pieces.map((record) => put('pieces', record)),
    draft && put('draft', draft),
    set && put('sets', set),
    put('settings', { id: LEGACY_IMPORTED, value: true }),
    transaction.done,
  ])
  return pieces.length
}
