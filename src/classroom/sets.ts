import {
  cutText,
  type DictationQuestion,
  type DictationSet,
  dictationSetSchema,
  newId,
} from '@tuvo/kiremo'
import * as z from '@tuvo/theory/zod'
import { deleteSetRecord, listSetRecords, putSetRecord, type SetRecord } from '../db'

const MAX_TITLE_LENGTH = 60

const recordSchema = z.object({
  id: z.string().check(z.minLength(1)),
  updatedAt: z.number(),
  set: dictationSetSchema,
})

/** The dictation sets that teachers keep on this device, the last changed first. */
export async function listSets(): Promise<SetRecord[]> {
  const records = await listSetRecords()
  return records
    .flatMap((record) => recordSchema.safeParse(record).data ?? [])
    .sort((a, b) => b.updatedAt - a.updatedAt)
}

/** Answers what was saved; null when the device refused it. */
async function save(record: SetRecord): Promise<SetRecord | null> {
  return (await putSetRecord(record)) ? record : null
}

export function createSet(set: DictationSet, now = Date.now()): Promise<SetRecord | null> {
  return save({ id: newId('set-'), updatedAt: now, set })
}

/** A blank title changes nothing but the time. */
export function renameSet(
  { id, set }: SetRecord,
  title: string,
  now = Date.now(),
): Promise<SetRecord | null> {
  const given = cutText(title.trim(), MAX_TITLE_LENGTH)
  return save({ id, updatedAt: now, set: { ...set, title: given || set.title } })
}

export function duplicateSet(
  { set }: SetRecord,
  suffix: string,
  now = Date.now(),
): Promise<SetRecord | null> {
  const title = cutText(`${set.title} ${suffix}`, MAX_TITLE_LENGTH)
  return createSet({ ...set, title }, now)
}

export const deleteSet = deleteSetRecord

/** Answers null, and stores nothing, when the questions make no set. */
export async function replaceSetItems(
  { id, set }: SetRecord,
  items: readonly DictationQuestion[],
  now = Date.now(),
): Promise<SetRecord | null> {
  const { data } = dictationSetSchema.safeParse({ ...set, items })
  return data ? save({ id, updatedAt: now, set: data }) : null
}
