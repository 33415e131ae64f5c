import { type LibraryRecord, newPieceId } from '@tuvo/kiremo'
import { enqueuePieceOp, parseSyncState } from '../cloud/sync/queue'
import type { Stores } from '../db'
import type { StoredPiece } from '../drawer/rules'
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

export async function putPiece(stores: Stores, record: LibraryRecord): Promise<void> {
  const replaced = (await stores.get('pieces', record.id)) as StoredPiece | undefined
  // The piece of a child who has left stays beside the new one.
  if (replaced && (await isLeftBehind(stores, replaced)))
    stores.put('pieces', { ...replaced, id: newPieceId() })
  await noteChange(stores, record.id, 'put', record.updatedAt)
  stores.put('pieces', record)
}

export async function removePiece(stores: Stores, id: string, now: number): Promise<void> {
  await noteChange(stores, id, 'delete', now)
  stores.remove('pieces', id)
}
