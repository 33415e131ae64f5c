import { pieceFromLibraryRecord, readLibraryRecord } from '@tuvo/kiremo'
import {
  changeSetting,
  getPieceRecord,
  getSetting,
  savePieceRecord,
  waitForDatabase,
} from '../../db'
import { currentHash, safeSession } from '../../platform'
import { useEditorStore } from '../../store/editor'
import { cloudClient } from '../client'
import { isCloudError } from '../error'
import { type CloudSession, cloudSessionStore } from '../session'
import { finishTuvoSignIn, TUVO_ERROR_KEY } from '../tuvo'
import { isTuvoReturn } from '../tuvoReturn'
import { SyncEngine, type SyncParts } from './engine'
import { handOverTablet } from './tablet'

/** How long the start waits for the backend. Without an answer the last session stays. */
const RESTORE_PATIENCE_MS = 4000

const library: SyncParts['library'] = {
  read: async (id) => readLibraryRecord(await getPieceRecord(id)),
  async replace(record) {
    const piece = pieceFromLibraryRecord(record)
    if (!piece || !(await savePieceRecord(piece))) return false
    const editor = useEditorStore.getState()
    if (editor.piece.id === piece.id) editor.loadPiece(piece)
    return true
  },
}

/** Shows the sign-in screen, without leaving tokens or codes in the history. */
function goToSignIn(): void {
  window.location.replace('#giris')
}

async function takeTuvoReturn(): Promise<void> {
  if (!isTuvoReturn()) return
  const result = await finishTuvoSignIn('tr')
  if (result.ok) safeSession.remove(TUVO_ERROR_KEY)
  else safeSession.write(TUVO_ERROR_KEY, result.reason)
  goToSignIn()
}

async function takeEmailLink(): Promise<void> {
  const hash = currentHash()
  // If a link has expired, a hosted project leads back with an error code instead of tokens.
  if (!/access_token=|error_code=/.test(hash)) return
  try {
    await cloudClient.adoptSessionFromHash(hash)
  } finally {
    goToSignIn()
  }
}

/** Signs in whoever comes back from outside, or else whoever was signed in on the last visit. */
async function restoreSession(engine: SyncEngine): Promise<CloudSession | null> {
  const restoreLastVisit = () => {
    const patience = new Promise<void>((resolve) => setTimeout(resolve, RESTORE_PATIENCE_MS))
    return Promise.race([engine.restoreLastVisit(), patience])
  }
  for (const signIn of [takeTuvoReturn, takeEmailLink, restoreLastVisit])
    try {
      if (!cloudClient.getSession()) await signIn()
    } catch (error) {
      const reason = isCloudError(error) ? error.code : error
      console.warn('Sunucu oturumu geri yüklenemedi:', reason)
    }
  // If the backend could not be asked, the stored session counts.
  return cloudClient.getSession() ?? cloudSessionStore.load()
}

/**
 * Signs out. If the client can't be loaded, it removes the stored session itself: else it would
 * come back at the next start.
 */
async function signOut(): Promise<void> {
  await cloudClient.signOut().catch(() => cloudSessionStore.save(null))
}

export interface Sync {
  /** Takes changes at once, even before the session is restored. */
  engine: SyncEngine
  /** Brings back whoever was signed in. Where that fails, it can be tried again. */
  restore(): Promise<void>
}

export function setUpSync(show: SyncParts['show']): Sync {
  const engine = new SyncEngine({
    client: { ...cloudClient, signOut },
    settings: { get: getSetting, change: changeSetting },
    async handOver(next, how) {
      const { holder, isLasting } = await handOverTablet(next, how)
      show({ isFleeting: next !== undefined && !isLasting })
      return holder
    },
    library,
    now: Date.now,
    show,
  })
  const goOn = async () => {
    await engine.restoreLastVisit().catch(() => {})
    await engine.runNow()
  }
  window.addEventListener('online', () => void goOn())
  // The child may come from another window, in which it has saved a piece.
  window.addEventListener('focus', () => void engine.runNow())
  const restore = () =>
    engine.start(async () => {
      await waitForDatabase()
      return restoreSession(engine)
    })
  return { engine, restore }
}
