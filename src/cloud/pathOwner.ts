import * as z from '@tuvo/theory/zod'
import { readJson, safeStorage, writeJson } from '../platform'
import { putBegunLessons, takeBegunLessons } from '../store/begunLessons'
import { isSameProgressOwner, useYolProgress } from '../store/yolProgress'
import { useYolRewards } from '../store/yolRewards'

// The tablet holds the path of one student at a time. What the last one has not told the backend yet
// is put aside when the next one signs in, and comes back with its owner.

const OWNER_KEY = 'ravelo.yol.owner'
const DONE_QUEUE_KEY = 'ravelo.odev.doneq'
const asideKey = (studentId: string) => `ravelo.yol.aside.${studentId}`

const weeks = z.array(z.int())
const asideSchema = z.object({
  completed: weeks,
  pending: weeks,
  doneQueue: weeks,
  begun: z.optional(z.record(z.string(), z.string())),
  rewards: z.optional(z.unknown()),
})

/** The weeks whose homework was finished here, as long as the backend doesn't know. */
export function readDoneQueue(): number[] {
  const stored = readJson(DONE_QUEUE_KEY)
  return Array.isArray(stored) ? stored.filter(Number.isInteger) : []
}

export function writeDoneQueue(queue: readonly number[]): void {
  writeJson(DONE_QUEUE_KEY, queue)
}

/** Gives the path to a student. One that was walked without an account becomes the student's own. */
export function handOverPath(studentId: string): void {
  const owner = safeStorage.read(OWNER_KEY)
  if (owner && !isSameProgressOwner(owner, studentId)) {
    const { progress, mergeRemote } = useYolProgress.getState()
    const { completed, homeworkPending: pending } = progress
    const kept = asideSchema.safeParse(readJson(asideKey(studentId))).data
    const begun = takeBegunLessons()
    const rewards = useYolRewards.getState().handOver(kept?.rewards)
    writeJson(asideKey(owner), { completed, pending, doneQueue: readDoneQueue(), begun, rewards })
    writeDoneQueue(kept?.doneQueue ?? [])
    mergeRemote(kept ?? { completed: [], pending: [] }, true)
    putBegunLessons(kept?.begun ?? {})
    safeStorage.remove(asideKey(studentId))
  }
  safeStorage.write(OWNER_KEY, studentId)
}
