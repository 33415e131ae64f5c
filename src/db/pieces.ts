import { buildLibraryRecord, type Piece } from '@tuvo/kiremo'
import { putRecord, readAllRecords, readRecord } from './records'

export function listPieceRecords(): Promise<unknown[]> {
  return readAllRecords('pieces')
}

export function getPieceRecord(id: string): Promise<unknown> {
  return readRecord('pieces', id)
}

/** Fails when the piece file format refuses the piece. */
export async function savePieceRecord(piece: Piece, updatedAt = Date.now()): Promise<boolean> {
  return putRecord('pieces', buildLibraryRecord(piece, updatedAt))
}
