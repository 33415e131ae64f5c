import { crc32, cutText, type LibraryRecord } from '@tuvo/kiremo'
import { isCloudError } from '../error'
import type { CloudClient } from '../operations'
import type { CloudSession } from '../session'
import { type AsidePieces, canSyncPieces, type SettingsPort, SyncOwnership } from './ownership'
import {
  applyKeepMine,
  applyTakeTheirs,
  dropEntry,
  enqueuePieceOp,
  learnRevision,
  moveToBack,
  noteConflict,
  noteSent,
  parseEarlyChanges,
  queuedEntry,
} from './queue'
import {
  type EarlyChange,
  EMPTY_SYNC_STATE,
  type SyncQueueEntry,
  type SyncState,
  type SyncStatus,
} from './state'

export interface SyncView {
  session: CloudSession | null
  sync: SyncState
  status: SyncStatus
  busy: boolean
}

export interface SyncParts {
  client: Pick<
    CloudClient,
    'getSession' | 'signOut' | 'pushPiece' | 'pullPiece' | 'deleteRemotePiece'
  >
  settings: SettingsPort
  library: {
    read(id: string): Promise<LibraryRecord | null>
    /** Keeps the backend's copy; answers whether it could. */
    replace(record: LibraryRecord): Promise<boolean>
  }
  now(): number
  /** Told of every change, for those who show it. */
  show(change: Partial<SyncView>): void
}

/** Changes from before the start had ended. */
const EARLY_KEY = 'syncEarly'

/** Tells a piece from any other as the backend keeps it. */
function signatureOf({ title, file, editor }: LibraryRecord): string {
  const bytes = new TextEncoder().encode(JSON.stringify([cutText(title, 60), file, editor]))
  return `${crc32(bytes).toString(36)}.${bytes.length.toString(36)}`
}

/** Keeps the pieces of whoever is signed in in step with the backend. */
export class SyncEngine {
  private readonly parts: SyncParts
  private readonly ownership: SyncOwnership
  private session: CloudSession | null = null
  private state = EMPTY_SYNC_STATE
  /** Pieces of this child over which another one may have saved since. */
  private aside: AsidePieces = {}
  private isBusy = false
  private hasStarted = false
  private readonly early: EarlyChange[] = []
  /** The end of the last change that has to be over before the next begins. */
  private turn: Promise<unknown> = Promise.resolve()
  /** The end of the last change of the state. */
  private changed: Promise<void> = Promise.resolve()

  constructor(parts: SyncParts) {
    this.parts = parts
    this.ownership = new SyncOwnership(parts.settings, parts.library.read)
  }

  /** Restores the session; what is saved meanwhile waits until it is known whose it is. */
  start(restore: () => Promise<CloudSession | null>): Promise<void> {
    return this.inTurn(async () => {
      const left = parseEarlyChanges(await this.parts.settings.get(EARLY_KEY))
      this.early.unshift(...left)
      await this.take(await restore())
      this.hasStarted = true
      for (const { pieceId, op } of this.early) await this.noteChange(pieceId, op)
      await this.parts.settings.remove(EARLY_KEY)
    })
  }

  /** Makes a session current, with what its owner had left unsent. */
  adoptSession(session: CloudSession | null): Promise<void> {
    return this.inTurn(() => this.take(session))
  }

  async signOut(): Promise<void> {
    // The device forgets the session at once; the backend hears of it when it can.
    void this.parts.client.signOut()
    await this.adoptSession(null)
  }

  async queuePiece(pieceId: string, op: SyncQueueEntry['op']): Promise<void> {
    if (this.hasStarted) return this.inTurn(() => this.noteChange(pieceId, op))
    // On a bad network the start takes long, and the page may be closed before its end.
    this.early.push({ pieceId, op })
    await this.parts.settings.put(EARLY_KEY, this.early)
  }

  /** Sends what waits. Stops where the account changes, and goes on with the next one's. */
  async runNow(): Promise<void> {
    const { session } = this
    if (!canSyncPieces(session) || this.isBusy || this.state.queue.length === 0) return
    this.isBusy = true
    this.parts.show({ busy: true })
    const status = await this.flush(session)
    this.isBusy = false
    this.parts.show(this.isCurrent(session) ? { busy: false, status } : { busy: false })
    if (this.session !== session) await this.runNow()
  }

  async resolveKeepMine(id: string): Promise<void> {
    await this.inTurn(() => this.change((state) => applyKeepMine(state, id, this.parts.now())))
    await this.runNow()
  }

  /** Fails when the backend can't be asked; without its copy the conflict stays. */
  async resolveTakeTheirs(id: string): Promise<void> {
    const { session } = this
    const pulled = await this.parts.client.pullPiece(id)
    await this.inTurn(async () => {
      if (!pulled || !this.isCurrent(session)) return
      if (!(await this.parts.library.replace(pulled.record))) return
      await this.dropAside(id)
      await this.change((state) => applyTakeTheirs(state, id, pulled.revision))
    })
  }

  private async take(session: CloudSession | null): Promise<void> {
    await this.changed
    const { state, aside } = canSyncPieces(session)
      ? await this.ownership.handOver(session)
      : await this.ownership.release()
    this.session = session
    this.state = state
    this.aside = aside
    this.parts.show({ session, sync: state, status: 'idle' })
    void this.runNow()
  }

  private async noteChange(id: string, op: SyncQueueEntry['op']): Promise<void> {
    if (!canSyncPieces(this.session)) return
    // From now on the library holds the child's newest state of the piece.
    await this.dropAside(id)
    await this.change((state) => enqueuePieceOp(state, id, op, this.parts.now()))
    void this.runNow()
  }

  private inTurn(change: () => Promise<void>): Promise<void> {
    const done = this.turn.then(change)
    this.turn = done.catch(() => {})
    return done
  }

  private isCurrent(session: CloudSession | null): boolean {
    const userId = session?.userId
    return this.session?.userId === userId && this.parts.client.getSession()?.userId === userId
  }

  /**
   * Resolves once the change is kept. It is made to the stored state: another window of this device
   * may have noted something too.
   */
  private change(update: (state: SyncState) => SyncState): Promise<void> {
    const { session } = this
    if (!session) return Promise.resolve()
    this.changed = this.changed.then(async () => {
      const stored = (await this.ownership.readState(session)) ?? this.state
      const state = update(stored)
      if (this.session?.userId === session.userId) {
        this.state = state
        this.parts.show({ sync: state })
      }
      if (state !== stored) await this.ownership.saveState(session, state)
    })
    return this.changed
  }

  private async dropAside(id: string): Promise<void> {
    const { [id]: dropped, ...aside } = this.aside
    if (!dropped || !this.session) return
    this.aside = aside
    await this.ownership.saveAside(this.session, aside)
  }

  private async flush(session: CloudSession): Promise<SyncStatus> {
    while (this.state.queue.length > 0) {
      const entry = this.state.queue[0]!
      try {
        await (entry.op === 'put' ? this.upload(session, entry) : this.remove(session, entry))
      } catch (error) {
        if (isCloudError(error, 'offline')) return 'offline'
        if (this.isCurrent(session)) await this.change((state) => moveToBack(state, entry))
        return 'failed'
      }
      if (!this.isCurrent(session)) return 'idle'
    }
    return 'synced'
  }

  // After every answer another child may be signed in: then it is no longer ours to note.

  private async remove(session: CloudSession, entry: SyncQueueEntry): Promise<void> {
    await this.parts.client.deleteRemotePiece(entry.pieceId)
    if (!this.isCurrent(session)) return
    await this.change((state) => learnRevision(dropEntry(state, entry), entry.pieceId, null))
  }

  private async upload(session: CloudSession, entry: SyncQueueEntry): Promise<void> {
    const { pieceId: id, baseRevision } = entry
    const record = this.aside[id] ?? (await this.parts.library.read(id))
    if (!this.isCurrent(session)) return
    if (!record) return this.change((state) => dropEntry(state, entry))

    const signature = signatureOf(record)
    await this.change((state) => noteSent(state, id, signature))
    if (!this.isCurrent(session)) return
    const result = await this.parts.client.pushPiece(record, baseRevision).catch((error) => {
      // The backend has no such piece any more: another device has deleted it.
      if (isCloudError(error, 'conflict') && baseRevision !== null) return null
      throw error
    })
    if (!this.isCurrent(session)) return
    if (!result) return this.change((state) => learnRevision(state, id, null))
    if (result.kind === 'ok') return this.settle(entry, result.revision)

    // The refusal may come from an earlier upload of ours whose answer got lost.
    const pulled = await this.parts.client.pullPiece(id)
    if (!this.isCurrent(session)) return
    const remote = pulled && signatureOf(pulled.record)
    if (remote === signature) return this.settle(entry, pulled!.revision)
    if (remote && this.state.sent[id]?.includes(remote))
      return this.change((state) => learnRevision(state, id, pulled!.revision))
    await this.change((state) => noteConflict(state, id, result.remoteRevision, record.title))
  }

  /** The backend has the piece as it was sent. A later change of it still waits. */
  private async settle(entry: SyncQueueEntry, revision: number): Promise<void> {
    const isNewest = queuedEntry(this.state, entry.pieceId)?.queuedAt === entry.queuedAt
    await this.change((state) => learnRevision(dropEntry(state, entry), entry.pieceId, revision))
    if (isNewest) await this.dropAside(entry.pieceId)
  }
}
