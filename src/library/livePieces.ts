import { readLibraryRecord } from '@tuvo/kiremo'
import { listPieceRecords } from '../db'

/** The pieces of this device that can be sent to a class, with their files. */
export async function listLivePieces() {
  return (await listPieceRecords()).flatMap((stored) => {
    const record = readLibraryRecord(stored)
    return record ? [{ id: record.id, title: record.title, file: record.file }] : []
  })
}
