import { create } from 'zustand'
import { afterNextPicture } from '../platform'
import { cloudClient } from './client'
import type { CloudSession } from './session'
import type { SyncEngine, SyncView } from './sync/engine'
import type { Sync } from './sync/start'
import { EMPTY_SYNC_STATE } from './sync/state'

interface CloudSyncState extends SyncView {
  /** False until it is known whether somebody is signed in. */
  ready: boolean
  init(): Promise<void>
  /** Makes a new session of the client the current one for all screens. */
  adoptSession(session: CloudSession | null): Promise<void>
  signOut(): Promise<void>
  /**
   * Asks the backend whether it still knows the sign-in, after it has refused something. If it
   * doesn't, the session ends. The child's drawer is kept, as at a sign-out.
   */
  checkSession(): Promise<void>
  /** Notes a piece that the backend has yet to store or delete. */
  queuePiece(pieceId: string, change: 'put' | 'delete'): Promise<void>
  /** Sends what waits. */
  runNow(): Promise<void>
  /** Sends this device's copy of a conflicting piece over the backend's. */
  resolveKeepMine(pieceId: string): Promise<void>
  /** Puts the backend's copy of a conflicting piece in the place of this device's. */
  resolveTakeTheirs(pieceId: string): Promise<void>
}

export const useCloudSync = create<CloudSyncState>()((set, get) => {
  // What is asked for before the sync is loaded waits for it.
  let begin: (engine: SyncEngine) => void
  const started = new Promise<SyncEngine>((resolve) => {
    begin = resolve
  })

  const whenEnabled = async (act: (engine: SyncEngine) => Promise<void>) => {
    if (cloudClient.enabled) await act(await started)
  }

  let sync: Sync | undefined
  async function start(): Promise<void> {
    await afterNextPicture()
    try {
      sync ??= (await import('./sync/start')).setUpSync(set)
      begin(sync.engine)
      await sync.restore()
    } catch (error) {
      console.warn('Eşitleme başlatılamadı:', error)
      window.addEventListener('online', () => void get().init(), { once: true })
    }
  }

  return {
    ready: false,
    session: null,
    hasEnded: false,
    isFleeting: false,
    sync: EMPTY_SYNC_STATE,
    status: cloudClient.enabled ? 'idle' : 'disabled',
    busy: false,
    async init() {
      if (cloudClient.enabled) await start()
      set({ ready: true })
    },
    adoptSession: (session) => whenEnabled((engine) => engine.adoptSession(session)),
    signOut: () => whenEnabled((engine) => engine.signOut()),
    checkSession: () => whenEnabled((engine) => engine.checkSession()),
    queuePiece: (id, change) => whenEnabled((engine) => engine.queuePiece(id, change)),
    runNow: () => whenEnabled((engine) => engine.runNow()),
    resolveKeepMine: (id) => whenEnabled((engine) => engine.resolveKeepMine(id)),
    resolveTakeTheirs: (id) => whenEnabled((engine) => engine.resolveTakeTheirs(id)),
  }
})
