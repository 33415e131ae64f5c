import {
  EMPTY_PROGRESS,
  isCourseWeek,
  parseProgress,
  withHomeworkFinished,
  withUnlockAll,
  withWeekFinished,
  type YolProgress,
} from '@tuvo/lessons/progress'
import { create } from 'zustand'
import { KEPT, keep, onKept, readKept } from '../drawer'
import { safeStorage } from '../platform'

const AUTO_READ_KEY = 'ravelo.yol.autoread'

/** A window event; its detail names the week whose homework was finished. */
export const HOMEWORK_DONE_EVENT = 'ravelo:homework-done'

/** The weeks as the backend knows them. */
export interface RemoteProgress {
  completed: readonly number[]
  pending: readonly number[]
}

export type StepsDone = Readonly<Record<number, readonly number[]>>

function sortedWeeks(weeks: Iterable<number>): number[] {
  return [...new Set(weeks)].sort((a, b) => a - b)
}

function isSameList(a: readonly number[], b: readonly number[]): boolean {
  return a.length === b.length && a.every((week, index) => week === b[index])
}

/**
 * A week is finished if it is on the device or in the backend. For the homework to do, only the
 * backend's list counts. Weeks that the course doesn't have are left out, as the record could not
 * be read again with them.
 */
export function mergeProgressLists(local: YolProgress, remote: RemoteProgress) {
  const completed = sortedWeeks([...local.completed, ...remote.completed.filter(isCourseWeek)])
  const homeworkPending = sortedWeeks(remote.pending).filter((week) => completed.includes(week))
  return { completed, homeworkPending }
}

/** Whether the progress on this device may belong to a student. */
export function isSameProgressOwner(owner: string | null | undefined, studentId: string): boolean {
  return !owner || owner === studentId
}

/** Answers the very same map when the step is already in it. */
export function addStepDone(stepsDone: StepsDone, week: number, step: number): StepsDone {
  const steps = stepsDone[week] ?? []
  return steps.includes(step) ? stepsDone : { ...stepsDone, [week]: [...steps, step] }
}

interface YolProgressState {
  progress: YolProgress
  /** The steps done since the page was opened, by week. */
  stepsDone: StepsDone
  /** Whether narration starts by itself. */
  autoRead: boolean
  markStepDone(week: number, step: number): void
  /** Forgets the steps that are done, so that a finished week can be played again. */
  forgetSteps(week: number): void
  setAutoRead(isOn: boolean): void
  finishWeek(week: number, hasHomework?: boolean): void
  finishHomework(week: number): void
  /** Takes in the backend's view; `replace` when this device's progress is another student's. */
  mergeRemote(remote: RemoteProgress, replace?: boolean): void
  setUnlockAll(isOn: boolean): void
}

const stored = () => parseProgress(readKept(KEPT.progress))

export const useYolProgress = create<YolProgressState>()((set, get) => {
  const save = (progress: YolProgress) => {
    if (progress === get().progress) return
    keep(KEPT.progress, progress)
    set({ progress })
  }
  return {
    progress: stored(),
    stepsDone: {},
    autoRead: safeStorage.read(AUTO_READ_KEY) !== '0',
    markStepDone: (week, step) => set({ stepsDone: addStepDone(get().stepsDone, week, step) }),
    forgetSteps(week) {
      const { [week]: _forgotten, ...stepsDone } = get().stepsDone
      set({ stepsDone })
    },
    setAutoRead(autoRead) {
      safeStorage.write(AUTO_READ_KEY, autoRead ? '1' : '0')
      set({ autoRead })
    },
    finishWeek: (week, hasHomework = false) =>
      save(withWeekFinished(get().progress, week, hasHomework)),
    finishHomework(week) {
      save(withHomeworkFinished(get().progress, week))
      window.dispatchEvent(new CustomEvent(HOMEWORK_DONE_EVENT, { detail: { week } }))
    },
    mergeRemote(remote, replace = false) {
      const { progress } = get()
      const base = replace ? EMPTY_PROGRESS : progress
      if (replace) set({ stepsDone: {} })
      const lists = mergeProgressLists(base, remote)
      const isUnchanged =
        base.unlockAll === progress.unlockAll &&
        isSameList(lists.completed, progress.completed) &&
        isSameList(lists.homeworkPending, progress.homeworkPending)
      if (!isUnchanged) save({ ...base, ...lists })
    },
    setUnlockAll: (isOn) => save(withUnlockAll(get().progress, isOn)),
  }
})

// Reads again what other windows have written: else one that was left open would write its old
// record over it.
onKept(KEPT.progress, () => useYolProgress.setState({ progress: stored() }))
