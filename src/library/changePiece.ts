import { type LibraryRecord, newPieceId } from '@tuvo/kiremo'
import { enqueuePieceOp, parseSyncState } from '../cloud/sync/queue'
import type { Stores } from '../db'
import { KEPT_SETTINGS } from '../drawer'
import { isLeftBehind, readHolder, readValue, syncStateKey, writeValue } from '../drawer/stored'

// Each function writes a piece and all that belongs to its change in one transaction: even if the
// browser is killed, the database holds both or neither.

/** Notes that the backend doesn't know of the change yet, if somebody is signed in. */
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

/** Gives a stored piece another id, also in the notebook's list of marked pieces. */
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
 * Stores a piece. Another one under its id moves to a new id, if it may not be replaced: when it
 * belongs to a child who has left, or when a lesson stores a piece and the old one wasn't written
 * by a lesson.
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
