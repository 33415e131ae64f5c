import * as z from '@tuvo/theory/zod'
import type { Drawer } from '../../drawer/rules'
import type { RemotePieceSummary } from '../records'
import { EMPTY_SYNC_STATE, type SyncQueueEntry, type SyncState } from './state'

const pieceId = z.string().check(z.minLength(1))

const queueEntry = z.object({
  pieceId,
  op: z.enum(['put', 'delete']),
  baseRevision: z.nullable(z.int()),
  queuedAt: z.number(),
})

const syncState = z.object({
  queue: z.array(queueEntry),
  meta: z.record(z.string(), z.int()),
  conflicts: z.array(z.object({ pieceId, remoteRevision: z.int(), title: z.string() })),
  sent: z._default(z.record(z.string(), z.array(z.string())), {}),
})

export function parseSyncState(stored: unknown): SyncState {
  return syncState.safeParse(stored).data ?? EMPTY_SYNC_STATE
}

function without<Value>(map: Readonly<Record<string, Value>>, key: string): Record<string, Value> {
  const { [key]: _left, ...others } = map
  return others
}

const others = <Entry extends { pieceId: string }>(entries: readonly Entry[], id: string) =>
  entries.filter((entry) => entry.pieceId !== id)

const isSame = (a: SyncQueueEntry, b: SyncQueueEntry) =>
  a.pieceId === b.pieceId && a.queuedAt === b.queuedAt

export function queuedEntry(state: SyncState, id: string): SyncQueueEntry | undefined {
  return state.queue.find((entry) => entry.pieceId === id)
}

/** Notes the newest change of a piece in place of older ones. */
export function enqueuePieceOp(
  state: SyncState,
  id: string,
  op: SyncQueueEntry['op'],
  now: number,
): SyncState {
  const hasConflict = state.conflicts.some((conflict) => conflict.pieceId === id)
  if (op === 'put' && hasConflict) return state
  const baseRevision = state.meta[id] ?? null
  const queue = others(state.queue, id)
  const conflicts = others(state.conflicts, id)
  // An upload without an answer may have arrived all the same.
  const mayBeThere = baseRevision !== null || state.sent[id] !== undefined
  if (op === 'delete' && !mayBeThere) return { ...state, queue, conflicts }
  // The time names the entry, also when two changes fall into one millisecond.
  const queuedAt = Math.max(now, (queuedEntry(state, id)?.queuedAt ?? 0) + 1)
  return { ...state, conflicts, queue: [...queue, { pieceId: id, op, baseRevision, queuedAt }] }
}

/** What the owner of a drawer has yet to send, with what it saved after its session had ended. */
export const syncStateOf = ({ sync, unsent = [] }: Pick<Drawer, 'sync' | 'unsent'>): SyncState =>
  unsent.reduce((state, id) => enqueuePieceOp(state, id, 'put', Date.now()), parseSyncState(sync))

export function dropEntry(state: SyncState, entry: SyncQueueEntry): SyncState {
  return { ...state, queue: state.queue.filter((other) => !isSame(other, entry)) }
}

/**
 * Moves a piece that the backend has refused behind the others, so that it doesn't hold them up.
 */
export function moveToBack(state: SyncState, entry: SyncQueueEntry): SyncState {
  const found = state.queue.find((other) => isSame(other, entry))
  return found ? { ...state, queue: [...dropEntry(state, entry).queue, found] } : state
}

export function noteSent(state: SyncState, id: string, signature: string): SyncState {
  const signatures = state.sent[id] ?? []
  if (signatures.includes(signature)) return state
  return { ...state, sent: { ...state.sent, [id]: [...signatures, signature] } }
}

/** Notes the backend's revision of a piece. Changes that already wait are then made to it. */
export function learnRevision(state: SyncState, id: string, revision: number | null): SyncState {
  const meta = without(state.meta, id)
  return {
    ...state,
    meta: revision === null ? meta : { ...meta, [id]: revision },
    sent: without(state.sent, id),
    queue: state.queue.map((entry) =>
      entry.pieceId === id ? { ...entry, baseRevision: revision } : entry,
    ),
  }
}

/**
 * Whether the state knows nothing of a piece. Then another window has deleted it, also in the
 * backend.
 */
const isForgotten = (state: SyncState, id: string) =>
  !(queuedEntry(state, id) || id in state.meta || id in state.sent) &&
  state.conflicts.every((conflict) => conflict.pieceId !== id)

/**
 * Notes an upload that has arrived. Its signature stays, as another window may have sent the same,
 * and that may arrive later.
 */
export function noteArrived(
  state: SyncState,
  entry: SyncQueueEntry,
  revision: number,
  signature: string,
): SyncState {
  const { pieceId: id, queuedAt } = entry
  const arrived = learnRevision(dropEntry(state, entry), id, revision)
  return isForgotten(state, id)
    ? enqueuePieceOp(arrived, id, 'delete', queuedAt)
    : noteSent(arrived, id, signature)
}

/**
 * Notes an upload without an answer. It may have arrived after the piece was deleted, which then
 * has to be deleted again.
 */
export function noteUnanswered(
  state: SyncState,
  { pieceId: id, queuedAt }: SyncQueueEntry,
  signature: string,
): SyncState {
  return isForgotten(state, id)
    ? enqueuePieceOp(noteSent(state, id, signature), id, 'delete', queuedAt)
    : state
}

/**
 * Sends again what a backend lacks that went back to an older copy: pieces that are missing there,
 * and those with a lower revision than it had confirmed. Revisions only grow, so a lower one is
 * older. What was confirmed since `known` was read is newer than the backend's list.
 */
export function catchUp(
  state: SyncState,
  known: SyncState['meta'],
  remote: readonly Pick<RemotePieceSummary, 'id' | 'revision'>[],
  now: number,
): SyncState {
  const revisions = new Map(remote.map(({ id, revision }) => [id, revision]))
  return Object.entries(state.meta).reduce((caughtUp, [id, confirmed]) => {
    const revision = revisions.get(id) ?? null
    const isThere = revision !== null && revision >= confirmed
    if (isThere || known[id] !== confirmed) return caughtUp
    const corrected = learnRevision(caughtUp, id, revision)
    return queuedEntry(state, id) ? corrected : enqueuePieceOp(corrected, id, 'put', now)
  }, state)
}

/**
 * Notes that another device has changed the piece, too. If it was deleted here meanwhile, there is
 * no conflict, and the other device's piece stays.
 */
export function noteConflict(
  state: SyncState,
  pieceId: string,
  remoteRevision: number,
  title: string,
): SyncState {
  const entry = queuedEntry(state, pieceId)
  const sent = without(state.sent, pieceId)
  if (entry?.op === 'delete' && entry.baseRevision !== null) return { ...state, sent }
  const queue = others(state.queue, pieceId)
  if (entry?.op !== 'put') return { ...state, sent, queue }
  return {
    ...state,
    sent,
    queue,
    conflicts: [...others(state.conflicts, pieceId), { pieceId, remoteRevision, title }],
  }
}

/** Sends this device's copy over the backend's. */
export function applyKeepMine(state: SyncState, id: string, now: number): SyncState {
  const conflict = state.conflicts.find((entry) => entry.pieceId === id)
  if (!conflict) return state
  const known = { ...state, meta: { ...state.meta, [id]: conflict.remoteRevision } }
  return enqueuePieceOp({ ...known, conflicts: others(state.conflicts, id) }, id, 'put', now)
}

/** This device holds the backend's copy now. */
export function applyTakeTheirs(state: SyncState, id: string, revision: number): SyncState {
  const settled = { queue: others(state.queue, id), conflicts: others(state.conflicts, id) }
  return learnRevision({ ...state, ...settled }, id, revision)
}
