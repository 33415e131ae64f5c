import { cloudClient, useCloudSync } from '../cloud'

/** Tells the synchronisation, where there is a backend, that a piece was stored or deleted here. */
export function queuePieceSync(pieceId: string, change: 'put' | 'delete'): void {
  if (cloudClient.enabled) void useCloudSync.getState().queuePiece(pieceId, change)
}
