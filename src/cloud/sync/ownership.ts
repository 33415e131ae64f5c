import { type LibraryRecord, readLibraryRecord } from '@tuvo/kiremo'
import * as z from '@tuvo/theory/zod'
import type { CloudSession } from '../session'
import { parseSyncState, unsentPieces } from './queue'
import { EMPTY_SYNC_STATE, type SyncState } from './state'

// The library belongs to the tablet, the sync state to the child. Each sign-in of a child makes a new
// account, and the next child may save over a piece that was not sent yet: so the state is taken over
// from account to account, and such pieces are put aside when the account changes.

export interface SettingsPort {
  get(key: string): Promise<unknown>
  put(key: string, value: unknown): Promise<unknown>
  remove(key: string): Promise<unknown>
}

/** Pieces put aside, by id. */
export type AsidePieces = Readonly<Record<string, LibraryRecord>>

/** What an owner has left to send. */
interface Unsent {
  state: SyncState
  aside: AsidePieces
}

/** Whose unsent pieces are in the library. */
const HOLDER_KEY = 'syncHolder'
const stateKey = (userId: string) => `syncState:${userId}`
const accountKey = (studentId: string) => `syncAccount:${studentId}`
const asideKey = (ownerId: string) => `syncAside:${ownerId}`

const holderSchema = z.object({ ownerId: z.string(), userId: z.string() })
const asideSchema = z.record(z.string(), z.unknown())

/** Only students and teachers keep their pieces in the backend. */
export function canSyncPieces(session: CloudSession | null): session is CloudSession {
  return session?.role === 'student' || session?.role === 'teacher'
}

const ownerOf = ({ student, userId }: CloudSession) => student?.studentId ?? userId

export class SyncOwnership {
  private readonly settings: SettingsPort
  private readonly readLibrary: (id: string) => Promise<LibraryRecord | null>

  constructor(settings: SettingsPort, readLibrary: (id: string) => Promise<LibraryRecord | null>) {
    this.settings = settings
    this.readLibrary = readLibrary
  }

  /** Undefined where nothing was kept, or nothing can be. */
  async readState({ userId }: Pick<CloudSession, 'userId'>): Promise<SyncState | undefined> {
    const stored = await this.settings.get(stateKey(userId))
    return stored === undefined ? undefined : parseSyncState(stored)
  }

  saveState({ userId }: CloudSession, state: SyncState): Promise<unknown> {
    return this.settings.put(stateKey(userId), state)
  }

  async saveAside(session: CloudSession, pieces: AsidePieces): Promise<void> {
    await this.writeAside(ownerOf(session), pieces)
  }

  /** Gives the library to a session, and answers what its owner had left unsent. */
  async handOver(session: CloudSession): Promise<Unsent> {
    const ownerId = ownerOf(session)
    await this.putAside(ownerId)
    await this.takeOverState(session)
    await this.settings.put(HOLDER_KEY, { ownerId, userId: session.userId })
    const state = (await this.readState(session)) ?? EMPTY_SYNC_STATE
    return { state, aside: await this.readAside(ownerId, state) }
  }

  /** Takes the library from everybody. */
  async release(): Promise<Unsent> {
    await this.putAside()
    return { state: EMPTY_SYNC_STATE, aside: {} }
  }

  /** Keeps what the last owner has not sent yet, unless it is the next one too. */
  private async putAside(nextOwnerId?: string): Promise<void> {
    const holder = holderSchema.safeParse(await this.settings.get(HOLDER_KEY)).data
    if (!holder || holder.ownerId === nextOwnerId) return
    const state = (await this.readState(holder)) ?? EMPTY_SYNC_STATE
    const aside = await this.readAside(holder.ownerId, state)
    const pieces: Record<string, LibraryRecord> = { ...aside }
    for (const id of unsentPieces(state)) {
      const record = aside[id] ?? (await this.readLibrary(id))
      if (record) pieces[id] = record
    }
    await this.writeAside(holder.ownerId, pieces)
    await this.settings.remove(HOLDER_KEY)
  }

  private async takeOverState({ userId, student }: CloudSession): Promise<void> {
    if (!student) return
    const lastUserId = await this.settings.get(accountKey(student.studentId))
    if (lastUserId === userId) return
    if (typeof lastUserId === 'string') {
      await this.settings.put(stateKey(userId), await this.readState({ userId: lastUserId }))
      await this.settings.put(accountKey(student.studentId), userId)
      await this.settings.remove(stateKey(lastUserId))
    } else await this.settings.put(accountKey(student.studentId), userId)
  }

  private async readAside(ownerId: string, state: SyncState): Promise<AsidePieces> {
    const stored = asideSchema.safeParse(await this.settings.get(asideKey(ownerId))).data ?? {}
    const pieces: Record<string, LibraryRecord> = {}
    for (const id of unsentPieces(state)) {
      const record = readLibraryRecord(stored[id])
      if (record) pieces[id] = record
    }
    return pieces
  }

  private async writeAside(ownerId: string, pieces: AsidePieces): Promise<void> {
    const key = asideKey(ownerId)
    if (Object.keys(pieces).length > 0) await this.settings.put(key, pieces)
    else await this.settings.remove(key)
  }
}
