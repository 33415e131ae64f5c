import { create } from 'zustand'
import { cloudClient } from './client'
import type { CloudSession } from './session'

interface CloudSyncState {
  /** False until it is known whether somebody is signed in. */
  ready: boolean
  session: CloudSession | null
  init(): Promise<void>
  /** Notes a piece that the backend has yet to store or delete. */
  queuePiece(pieceId: string, change: 'put' | 'delete'): Promise<void>
}

export const useCloudSync = create<CloudSyncState>()((set) => ({
  ready: false,
  session: null,
  async init() {
    set({ session: await cloudClient.restore(), ready: true })
  },
  // Nobody can sign in without a backend, so there is nothing to keep in step.
  async queuePiece() {},
}))
