/** A piece that the backend has yet to store or delete. */
export interface SyncQueueEntry {
  pieceId: string
  op: 'put' | 'delete'
  /** The backend's revision on which the change builds; null for a piece it doesn't have. */
  baseRevision: number | null
  /** Milliseconds since the epoch; with the piece it names the entry. */
  queuedAt: number
}

/** Another device has changed the piece too: the child chooses. */
export interface SyncConflict {
  pieceId: string
  remoteRevision: number
  title: string
}

/** What an account has not sent yet, and what it knows of the backend's copies. */
export interface SyncState {
  queue: readonly SyncQueueEntry[]
  /** The revision that the backend last confirmed, by piece. */
  meta: Readonly<Record<string, number>>
  conflicts: readonly SyncConflict[]
  /**
   * By piece, the signatures of uploads without an answer so far, and of the last one that arrived.
   */
  sent: Readonly<Record<string, readonly string[]>>
}

export const EMPTY_SYNC_STATE: SyncState = { queue: [], meta: {}, conflicts: [], sent: {} }

export type SyncStatus = 'disabled' | 'idle' | 'synced' | 'failed' | 'offline'
