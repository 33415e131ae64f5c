import { KEPT, keep, readKept } from '../drawer'

/** The weeks whose homework was finished here, as long as the backend doesn't know. */
export function readDoneQueue(): number[] {
  const stored = readKept(KEPT.homeworkDone)
  return Array.isArray(stored) ? stored.filter(Number.isInteger) : []
}

export function writeDoneQueue(queue: readonly number[]): void {
  keep(KEPT.homeworkDone, queue)
}
