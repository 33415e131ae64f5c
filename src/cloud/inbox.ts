import { create } from 'zustand'
import { KEPT, keepText, onKept, readKeptText } from '../drawer'
import { cloudClient } from './client'
import { currentStudentId } from './currentStudent'
import { isCloudError } from './error'
import { readDoneQueue } from './homeworkDone'
import { withFinishedWeeks } from './homeworkList'
import type { HomeworkRow } from './records'
import { useCloudSync } from './sync'

interface HomeworkInboxState {
  /** The latest first. */
  rows: HomeworkRow[]
  /** "idle" while no student is signed in. */
  status: 'idle' | 'loading' | 'ready' | 'error'
  /** When the news were last marked as seen. */
  seenAt: string | null
  load(): Promise<void>
  /** Shows as done what was finished here, though the backend may hear of it later. */
  noteFinished(): void
  markSeen(): void
}

const asFinishedHere = (rows: readonly HomeworkRow[]) =>
  withFinishedWeeks(rows, readDoneQueue(), new Date().toISOString())

async function fetchRows(): Promise<HomeworkRow[]> {
  try {
    return await cloudClient.myHomework()
  } catch (error) {
    // An older backend knows no homework.
    if (isCloudError(error, 'unavailable')) return []
    throw error
  }
}

/** The homework of the signed-in student. */
export const useHomeworkInbox = create<HomeworkInboxState>()((set, get) => {
  /** Whose rows are shown. */
  let owner: string | null = null

  return {
    rows: [],
    status: 'idle',
    seenAt: readKeptText(KEPT.homeworkSeen),
    async load() {
      const student = currentStudentId()
      if (student !== owner) set({ rows: [], status: 'idle' })
      owner = student
      if (!student) return
      // What is shown stays until there is an answer, even if it is a failure.
      if (get().status === 'idle') set({ status: 'loading' })
      const result = await fetchRows().then(
        (rows) => ({ rows: asFinishedHere(rows), status: 'ready' as const }),
        () => {
          void useCloudSync.getState().checkSession()
          return { status: 'error' as const }
        },
      )
      // The next child may have signed in meanwhile.
      if (currentStudentId() === student) set(result)
    },
    noteFinished: () => set({ rows: asFinishedHere(get().rows) }),
    markSeen() {
      const seenAt = new Date().toISOString()
      keepText(KEPT.homeworkSeen, seenAt)
      set({ seenAt })
    },
  }
})

onKept(KEPT.homeworkSeen, () =>
  useHomeworkInbox.setState({ seenAt: readKeptText(KEPT.homeworkSeen) }),
)
