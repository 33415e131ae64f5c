import type { DictationSet } from '@tuvo/kiremo'
import { deleteRecord, putRecord, readAllRecords } from './records'

export interface SetRecord {
  id: string
  /** Milliseconds since 1970. */
  updatedAt: number
  set: DictationSet
}

export function listSetRecords(): Promise<unknown[]> {
  return readAllRecords('sets')
}

export function putSetRecord(record: SetRecord): Promise<boolean> {
  return putRecord('sets', record)
}

export function deleteSetRecord(id: string): Promise<boolean> {
  return deleteRecord('sets', id)
}
