import { cloudClient, useCloudSync } from '../cloud'

/** Tells the backend's queue, where there is one, that a piece was stored or deleted here. */
export function queuePieceSync(pieceId: string, change: 'put' | 'delete'): void {
  if (cloudClient.enabled) void useCloudSync.getState().queuePiece(pieceId, change)
}
