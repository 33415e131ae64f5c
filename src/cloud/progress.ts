import { EMPTY_PROGRESS } from '@tuvo/lessons/progress'
import { KEPT, keepText, readKeptText } from '../drawer'
import { HOMEWORK_DONE_EVENT, isSameProgressOwner, useYolProgress } from '../store/yolProgress'
import { cloudClient } from './client'
import { currentStudentId } from './currentStudent'
import { isCloudError } from './error'
import { readDoneQueue, writeDoneQueue } from './homeworkDone'
import { useHomeworkInbox } from './inbox'
import { useCloudSync } from './sync'

const PROGRESS_SYNC_DEBOUNCE_MS = 800

/** Ends a run whose student is no longer the one signed in. */
function demandStillThere(studentId: string): void {
  if (currentStudentId() !== studentId) throw new Error('another student has signed in')
}

/** Tells the backend which homework is finished, up to the first that it doesn't take. */
async function flushHomeworkDoneQueue(studentId: string): Promise<void> {
  for (const week of readDoneQueue()) {
    try {
      await cloudClient.completeHomework(week)
    } catch {
      return
    }
    demandStillThere(studentId)
    writeDoneQueue(readDoneQueue().filter((queued) => queued !== week))
  }
}

async function mergeProgress(studentId: string): Promise<void> {
  const { progress, mergeRemote } = useYolProgress.getState()
  // On a device that can't keep anything, the path of the last child may still be here.
  const isOwn = isSameProgressOwner(readKeptText(KEPT.owner), studentId)
  const { completed, homeworkPending } = isOwn ? progress : EMPTY_PROGRESS
  const merged = await cloudClient.mergeProgress(completed, homeworkPending)
  demandStillThere(studentId)
  // If the child has finished something meanwhile, it isn't in the answer. That change starts
  // another run.
  if (useYolProgress.getState().progress !== progress) return
  keepText(KEPT.owner, studentId)
  mergeRemote(merged, !isOwn)
}

let isRunning = false
let isWanted = false

async function runFor(studentId: string): Promise<void> {
  await flushHomeworkDoneQueue(studentId)
  demandStillThere(studentId)
  await mergeProgress(studentId)
}

/** Brings the path and the homework of the signed-in student in step with the backend. */
export async function syncProgressNow(): Promise<void> {
  isWanted = true
  if (isRunning) return
  isRunning = true
  while (isWanted) {
    isWanted = false
    const studentId = currentStudentId()
    try {
      if (studentId) await runFor(studentId)
      await useHomeworkInbox.getState().load()
    } catch (error) {
      // The next change, sign-in or return of the network tries again.
      if (isCloudError(error) && error.code !== 'offline')
        void useCloudSync.getState().checkSession()
    }
  }
  isRunning = false
}

function onHomeworkDone(event: Event): void {
  const week: unknown = (event as CustomEvent).detail?.week
  if (typeof week !== 'number') return
  // Without a sign-in it waits for the next one.
  writeDoneQueue([...new Set([...readDoneQueue(), week])])
  useHomeworkInbox.getState().noteFinished()
  void syncProgressNow()
}

let hasStarted = false

/** Begins to keep the path on this tablet and in the backend the same. */
export function startProgressSync(): void {
  if (hasStarted || !cloudClient.enabled) return
  hasStarted = true
  let timer: number | undefined
  useYolProgress.subscribe(({ progress }, before) => {
    if (progress === before.progress || !currentStudentId()) return
    window.clearTimeout(timer)
    timer = window.setTimeout(() => void syncProgressNow(), PROGRESS_SYNC_DEBOUNCE_MS)
  })
  useCloudSync.subscribe(({ session }, before) => {
    if (session?.userId !== before.session?.userId) void syncProgressNow()
  })
  window.addEventListener(HOMEWORK_DONE_EVENT, onHomeworkDone)
  window.addEventListener('online', () => void syncProgressNow())
  void syncProgressNow()
}
