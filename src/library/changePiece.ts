import { type LibraryRecord, newPieceId } from '@tuvo/kiremo'
import { enqueuePieceOp, parseSyncState } from '../cloud/sync/queue'
import type { Stores } from '../db'
import { KEPT_SETTINGS } from '../drawer'
import { isLeftBehind, readHolder, readValue, syncStateKey, writeValue } from '../drawer/stored'

// A piece and whatever belongs to its change are written together: no kill comes in between.

/** Notes for whoever is signed in that the backend has yet to hear of the change. */
async function noteChange(
  stores: Stores,
  id: string,
  op: 'put' | 'delete',
  now: number,
): Promise<void> {
  const holder = await readHolder(stores)
  if (!holder || holder.left) return
  const key = syncStateKey(holder.userId)
  const state = parseSyncState(await readValue(stores, key))
  writeValue(stores, key, enqueuePieceOp(state, id, op, now))
}

/** Gives a stored piece another id, with the notebook's mark of it. */
async function movePiece(stores: Stores, piece: LibraryRecord, id: string): Promise<void> {
  const marks = await readValue(stores, KEPT_SETTINGS.stagePlayed)
  if (Array.isArray(marks))
    writeValue(
      stores,
      KEPT_SETTINGS.stagePlayed,
      marks.map((mark) => (mark === piece.id ? id : mark)),
    )
  await noteChange(stores, id, 'put', Date.now())
  stores.put('pieces', { ...piece, id })
}

/**
 * Stores a piece. What it may not replace moves to another id: the piece of a child who has left, and
 * what a lesson finds under its id but hasn't written itself.
 */
export async function putPiece(
  stores: Stores,
  record: LibraryRecord,
  otherId = newPieceId(),
): Promise<void> {
  const replaced = (await stores.get('pieces', record.id)) as LibraryRecord | undefined
  const isChanged = record.byLesson && !replaced?.byLesson
  if (replaced && (isChanged || (await isLeftBehind(stores, replaced))))
    await movePiece(stores, replaced, otherId)
  await noteChange(stores, record.id, 'put', record.updatedAt)
  stores.put('pieces', record)
}

export async function removePiece(stores: Stores, id: string, now: number): Promise<void> {
  await noteChange(stores, id, 'delete', now)
  stores.remove('pieces', id)
}
