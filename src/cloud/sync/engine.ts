import { crc32, cutText, type LibraryRecord } from '@tuvo/kiremo'
import { hasEnded, type Leaving, type Owner, type Tablet } from '../../drawer/rules'
import { syncStateKey } from '../../drawer/stored'
import { CloudError, isCloudError } from '../error'
import type { CloudClient } from '../operations'
import type { CloudSession } from '../session'
import {
  applyKeepMine,
  applyTakeTheirs,
  catchUp,
  dropEntry,
  enqueuePieceOp,
  learnRevision,
  moveToBack,
  noteArrived,
  noteConflict,
  noteSent,
  noteUnanswered,
  parseSyncState,
  queuedEntry,
} from './queue'
import { EMPTY_SYNC_STATE, type SyncQueueEntry, type SyncState, type SyncStatus } from './state'

export interface SyncView {
  session: CloudSession | null
  /** The last session ended by itself: its child has to sign in again. */
  hasEnded: boolean
  /** The device has no room, or no database: what is made lasts no longer than the visit. */
  isFleeting: boolean
  sync: SyncState
  status: SyncStatus
  busy: boolean
}

export interface SyncParts {
  client: Pick<
    CloudClient,
    | 'restore'
    | 'getSession'
    | 'isDeleted'
    | 'signOut'
    | 'isSignInKnown'
    | 'pushPiece'
    | 'pullPiece'
    | 'listRemotePieces'
    | 'deleteRemotePiece'
  >
  settings: {
    get(key: string): Promise<unknown>
    /**
     * Makes a new value from the stored one. No other change can come in between. Answers whether
     * the device keeps it.
     */
    change(key: string, change: (value: unknown) => unknown): Promise<boolean>
  }
  /** Gives the tablet to the next owner, or takes it from the last one; answers who has it. */
  handOver(next: Owner | undefined, how: Leaving): Promise<Tablet['holder']>
  library: {
    read(id: string): Promise<LibraryRecord | null>
    /** Keeps the backend's copy; answers whether it could. */
    replace(record: LibraryRecord): Promise<boolean>
  }
  now(): number
  /** Told of every change, for those who show it. */
  show(change: Partial<SyncView>): void
}

type Update = (state: SyncState) => SyncState

/** Only students and teachers keep their pieces in the backend. */
export function canSyncPieces(session: CloudSession | null): session is CloudSession {
  return session?.role === 'student' || session?.role === 'teacher'
}

/** A child has a new account after each sign-in. */
const ownerIdOf = ({ userId, student }: CloudSession) => student?.studentId ?? userId

/** A short text that is the same for the same piece, as the backend keeps it. */
function signatureOf({ title, file, editor }: LibraryRecord): string {
  const bytes = new TextEncoder().encode(JSON.stringify([cutText(title, 60), file, editor]))
  return `${crc32(bytes).toString(36)}.${bytes.length.toString(36)}`
}

/** Keeps the pieces of whoever is signed in in step with the backend. */
export class SyncEngine {
  private readonly parts: SyncParts
  private session: CloudSession | null = null
  private state = EMPTY_SYNC_STATE
  private isBusy = false
  /** Whether the backend's list of pieces was compared with ours since this session began. */
  private hasCompared = false
  /** The end of the last change that has to be over before the next begins. */
  private turn: Promise<unknown> = Promise.resolve()
  /** The end of the last change of the state. */
  private changed: Promise<void> = Promise.resolve()
  /** The stored state that a full device has refused to replace. It is older than ours. */
  private outdated: string | undefined

  constructor(parts: SyncParts) {
    this.parts = parts
  }

  /**
   * Restores the session. Pieces that are saved meanwhile wait, as nobody knows yet whose they are.
   */
  start(restore: () => Promise<CloudSession | null>): Promise<void> {
    return this.inTurn(async () => this.take(await restore()))
  }

  /**
   * Restores the session of the last visit. If the backend refuses it late, the app shows somebody as
   * signed in by then, and has to hear of it.
   */
  async restoreLastVisit(): Promise<void> {
    if (!(await this.parts.client.restore())) void this.checkSession()
  }

  /** Makes a session current, with the drawer of its owner. */
  adoptSession(session: CloudSession | null): Promise<void> {
    return this.inTurn(() => this.take(session))
  }

  signOut(): Promise<void> {
    return this.leave('signedOut')
  }

  /**
   * Ends the session if the backend doesn't know it any more. After a refusal that may be so: a lost
   * card was replaced, or the backend went back to a copy.
   */
  async checkSession(): Promise<void> {
    // Somebody may be just signing in.
    await this.turn
    const { session } = this
    if (!session) return
    const isKnown = await this.parts.client.isSignInKnown().catch(() => true)
    // By now the client may have dropped the refused session, or have that of the next child.
    const { userId } = this.parts.client.getSession() ?? session
    if (!isKnown && this.session === session && userId === session.userId)
      await this.leave(this.howEnded())
  }

  /** A piece was saved or deleted. */
  queuePiece(pieceId: string, op: SyncQueueEntry['op']): Promise<void> {
    // From now on the backend lacks something: no screen may say that all is there.
    if (canSyncPieces(this.session)) this.parts.show({ status: 'idle' })
    return this.inTurn(async () => {
      const isThere = (await this.parts.library.read(pieceId)) !== null
      if (!canSyncPieces(this.session)) return
      await this.change((state) => {
        // Nothing to do if the change was noted when the piece was saved, here or by another
        // window.
        const isNoted = queuedEntry(state, pieceId)?.op === op || isThere !== (op === 'put')
        return isNoted ? state : enqueuePieceOp(state, pieceId, op, this.parts.now())
      })
      void this.sendWaiting()
    })
  }

  /** Sends what waits, also what another window has noted before it was closed. */
  async runNow(): Promise<void> {
    if (canSyncPieces(this.session)) await this.change((stored) => stored)
    await this.sendWaiting()
  }

  /** Sends what waits. Stops where the account changes, and goes on with the next one's. */
  private async sendWaiting(): Promise<void> {
    const { session } = this
    if (!canSyncPieces(session) || this.isBusy) return
    if (this.hasCompared && this.state.queue.length === 0) {
      this.parts.show({ status: 'synced' })
      return
    }
    this.isBusy = true
    this.parts.show({ busy: true })
    const status = await this.flush(session)
    this.isBusy = false
    this.parts.show(this.isCurrent(session) ? { busy: false, status } : { busy: false })
    if (this.session !== session) await this.sendWaiting()
  }

  async resolveKeepMine(id: string): Promise<void> {
    await this.inTurn(() => this.change((state) => applyKeepMine(state, id, this.parts.now())))
    await this.sendWaiting()
  }

  /** Fails when the backend can't be asked; without its copy the conflict stays. */
  async resolveTakeTheirs(id: string): Promise<void> {
    const { session } = this
    const pulled = await this.parts.client.pullPiece(id)
    await this.inTurn(async () => {
      if (!pulled || !this.isCurrent(session)) return
      if (!(await this.parts.library.replace(pulled.record))) return
      await this.change((state) => applyTakeTheirs(state, id, pulled.revision))
    })
  }

  private leave(how: Leaving): Promise<void> {
    // The device forgets the session at once; the backend hears of it when it can.
    void this.parts.client.signOut()
    return this.inTurn(() => this.take(null, how))
  }

  /** Where nobody is signed in and nobody has signed out, the last session has ended by itself. */
  private async take(
    session: CloudSession | null,
    how: Leaving = session ? 'signedOut' : this.howEnded(),
  ): Promise<void> {
    await this.changed
    const owner = canSyncPieces(session)
      ? { userId: session.userId, ownerId: ownerIdOf(session) }
      : undefined
    const holder = await this.parts.handOver(owner, how)
    this.session = session
    this.state = owner ? await this.readState(owner.userId) : EMPTY_SYNC_STATE
    this.hasCompared = false
    this.parts.show({
      session,
      hasEnded: !session && hasEnded(holder),
      sync: this.state,
      status: 'idle',
    })
    void this.sendWaiting()
  }

  /**
   * How a session has ended that nobody has signed out. A deleted child counts as signed out, as
   * it can't sign in again.
   */
  private howEnded(): Leaving {
    if (this.parts.client.isDeleted()) return 'signedOut'
    // Where the backend hasn't answered since the start, the session had ended before that:
    // somebody else may sit here by now.
    return this.hasCompared ? 'ended' : 'gone'
  }

  private async readState(userId: string): Promise<SyncState> {
    return parseSyncState(await this.parts.settings.get(syncStateKey(userId)))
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
   * Changes the stored state, as another window of this device may have changed it. Resolves once
   * it is kept.
   */
  private change(update: Update): Promise<void> {
    const { session } = this
    if (!session) return Promise.resolve()
    this.changed = this.changed.then(async () => {
      let state: SyncState | undefined
      let before: string | undefined
      const isKept = await this.parts.settings.change(syncStateKey(session.userId), (stored) => {
        before = JSON.stringify(stored)
        const isOlder = before === undefined || before === this.outdated
        state = update(isOlder ? this.state : parseSyncState(stored))
        return state
      })
      this.outdated = isKept ? undefined : before
      // On a device that can't keep anything, the change holds at least for this visit.
      state ??= update(this.state)
      if (this.session?.userId !== session.userId) return
      this.state = state
      this.parts.show({ sync: state })
    })
    return this.changed
  }

  /** Notes an answer of the backend, unless another child has signed in meanwhile. */
  private async note(session: CloudSession, update: Update): Promise<void> {
    if (this.isCurrent(session)) await this.change(update)
  }

  /** Notes what became of an upload, also if its child has signed in anew meanwhile. */
  private async noteUpload(session: CloudSession, update: Update): Promise<void> {
    if (this.session && ownerIdOf(this.session) === ownerIdOf(session)) await this.change(update)
  }

  private async flush(session: CloudSession): Promise<SyncStatus> {
    if (!this.hasCompared) {
      const status = await this.compare(session)
      if (status) return status
    }
    while (this.state.queue.length > 0) {
      if (!this.isCurrent(session)) return 'idle'
      const entry = this.state.queue[0]!
      try {
        await (entry.op === 'put' ? this.upload(session, entry) : this.remove(session, entry))
      } catch (error) {
        if (isCloudError(error, 'offline')) return 'offline'
        await this.note(session, (state) => moveToBack(state, entry))
        void this.checkSession()
        return 'failed'
      }
    }
    return 'synced'
  }

  /** Looks what the backend has, as it may have gone back to a copy of an earlier day. */
  private async compare(session: CloudSession): Promise<SyncStatus | undefined> {
    try {
      await this.catchUp(session)
      if (!this.isCurrent(session)) return 'idle'
      this.hasCompared = true
      return undefined
    } catch (error) {
      if (isCloudError(error, 'offline')) return 'offline'
      void this.checkSession()
      return 'failed'
    }
  }

  private async catchUp(session: CloudSession): Promise<void> {
    const { state } = this
    const remote = await this.parts.client.listRemotePieces()
    if (catchUp(state, state.meta, remote, 0) !== state) await this.demandKnownSignIn()
    await this.note(session, (now) => catchUp(now, state.meta, remote, this.parts.now()))
  }

  /**
   * To a sign-in that it has forgotten the backend answers as if there were no pieces, and as if
   * every deletion had worked.
   */
  private async demandKnownSignIn(): Promise<void> {
    if (!(await this.parts.client.isSignInKnown())) throw new CloudError('unauthorized')
  }

  private async remove(session: CloudSession, entry: SyncQueueEntry): Promise<void> {
    await this.parts.client.deleteRemotePiece(entry.pieceId)
    await this.demandKnownSignIn()
    await this.note(session, (state) => learnRevision(dropEntry(state, entry), entry.pieceId, null))
  }

  private async upload(session: CloudSession, entry: SyncQueueEntry): Promise<void> {
    const { pieceId: id, baseRevision } = entry
    const record = await this.parts.library.read(id)
    if (!record) return this.note(session, (state) => dropEntry(state, entry))

    const signature = signatureOf(record)
    await this.note(session, (state) => noteSent(state, id, signature))
    if (!this.isCurrent(session)) return
    const result = await this.parts.client.pushPiece(record, baseRevision).catch(async (error) => {
      // Another device has deleted the piece in the backend.
      if (isCloudError(error, 'conflict') && baseRevision !== null) return null
      await this.noteUpload(session, (state) => noteUnanswered(state, entry, signature))
      throw error
    })
    if (!result) {
      await this.demandKnownSignIn()
      return this.note(session, (state) => learnRevision(state, id, null))
    }
    if (result.kind === 'ok')
      return this.noteUpload(session, (state) =>
        noteArrived(state, entry, result.revision, signature),
      )
    // Revisions only grow, so the backend has gone back to a copy.
    if (baseRevision !== null && result.remoteRevision <= baseRevision) return this.catchUp(session)

    // The refusal may come from an earlier upload of ours whose answer got lost.
    const pulled = await this.parts.client.pullPiece(id)
    if (!pulled || pulled.revision < result.remoteRevision) return this.catchUp(session)
    const { revision } = pulled
    const remote = signatureOf(pulled.record)
    await this.note(session, (state) => {
      if (remote === signature) return noteArrived(state, entry, revision, signature)
      // Another window of this device may have sent it, too.
      const isOwn = state.meta[id] === revision || state.sent[id]?.includes(remote)
      return isOwn
        ? learnRevision(state, id, revision)
        : noteConflict(state, id, result.remoteRevision, record.title)
    })
  }
}
