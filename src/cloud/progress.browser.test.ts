import { expect, it, vi } from 'vitest'
import { keepStepsDone, readStepsDone } from '../store/begunLessons'
import { useYolProgress } from '../store/yolProgress'
import { useYolRewards } from '../store/yolRewards'
import { cloudClient } from './client'
import { readDoneQueue } from './homeworkDone'
import { useHomeworkInbox } from './inbox'
import { startProgressSync } from './progress'
import type { HomeworkRow, ProgressMergeResult } from './records'
import type { CloudSession } from './session'
import { useCloudSync } from './sync'
import { handOverTablet } from './sync/tablet'

/** What the backend knows of each student. */
const known: Record<string, { completed: Set<number>; done: Set<number> }> = {}
let signedIn = ''
let isOnline = true
let hold: Promise<unknown> | undefined

function knownNow() {
  if (!isOnline) throw new Error('offline')
  known[signedIn] ??= { completed: new Set(), done: new Set() }
  return known[signedIn]!
}

Object.assign(cloudClient, {
  enabled: true,
  getSession: () => useCloudSync.getState().session,
  myHomework: async () => [{ id: signedIn, week: 2, doneAt: null } as HomeworkRow],
  completeHomework: async (week: number) => void knownNow().done.add(week),
  async mergeProgress(completed: number[], pending: number[]): Promise<ProgressMergeResult> {
    const student = knownNow()
    for (const week of completed) student.completed.add(week)
    const answer = {
      completed: [...student.completed],
      pending: pending.filter((week) => !student.done.has(week)),
    }
    await hold
    return answer
  },
})

async function signIn(studentId: string): Promise<void> {
  const userId = `account of ${studentId}`
  await handOverTablet({ ownerId: studentId, userId }, 'signedOut')
  signedIn = studentId
  const student = { studentId, studentCode: studentId }
  const session = { userId, role: 'student', student }
  useCloudSync.setState({ session: session as CloudSession })
}

const path = () => useYolProgress.getState()
const completed = () => path().progress.completed
const stars = () => useYolRewards.getState().rewards.lessonStars

it('keeps the paths of children apart who share a tablet', async () => {
  path().finishWeek(1)
  await signIn('a')
  startProgressSync()
  await vi.waitFor(() => expect(known.a?.completed).toEqual(new Set([1])))
  await vi.waitFor(() => expect(useHomeworkInbox.getState().rows[0]?.id).toBe('a'))

  keepStepsDone(3, [0, 1])
  useYolRewards.getState().complete('lesson', 2)
  isOnline = false
  path().finishWeek(2, true)
  path().finishHomework(2)
  expect(readDoneQueue()).toEqual([2])
  expect(useHomeworkInbox.getState().rows[0]?.doneAt).toBeTruthy()
  await signIn('b')
  expect([completed(), readDoneQueue()]).toEqual([[], []])
  expect([readStepsDone(3), stars()]).toEqual([[], []])
  isOnline = true
  path().finishWeek(1, true)
  await vi.waitFor(() => expect(known.b?.completed).toEqual(new Set([1])), 3000)
  expect(known.a!.completed).toEqual(new Set([1]))

  await signIn('a')
  expect(completed()).toEqual([1, 2])
  expect([readStepsDone(3), stars()]).toEqual([[0, 1], [2]])
  await vi.waitFor(() =>
    expect(known.a).toEqual({ completed: new Set([1, 2]), done: new Set([2]) }),
  )
  await vi.waitFor(() => expect(readDoneQueue()).toEqual([]))
})

it('takes no answer that is older than what the child did, or meant for another', async () => {
  await signIn('c')
  path().finishWeek(1, true)
  let release = () => {}
  hold = new Promise<void>((resolve) => {
    release = resolve
  })
  const merge = vi.spyOn(cloudClient, 'mergeProgress')
  window.dispatchEvent(new Event('online'))
  await vi.waitFor(() => expect(merge).toHaveBeenLastCalledWith([1], [1]))
  path().finishHomework(1)
  release()
  await vi.waitFor(() => expect(known.c!.done).toEqual(new Set([1])))
  expect(path().progress.homeworkPending).toEqual([])

  hold = new Promise<void>((resolve) => {
    release = resolve
  })
  merge.mockClear()
  window.dispatchEvent(new Event('online'))
  await vi.waitFor(() => expect(merge).toHaveBeenCalled())
  await signIn('d')
  release()
  await vi.waitFor(() => expect(useHomeworkInbox.getState().rows[0]?.id).toBe('d'))
  expect(completed()).toEqual([])
})

it('counts homework that a child finished after its sign-in had ended', async () => {
  await signIn('e')
  path().finishWeek(1, true)
  await vi.waitFor(() => expect(known.e?.completed).toEqual(new Set([1])), 3000)
  await handOverTablet(undefined, 'ended')
  useCloudSync.setState({ session: null })
  path().finishHomework(1)
  path().finishWeek(2, true)

  await signIn('e')
  expect(path().progress).toMatchObject({ completed: [1, 2], homeworkPending: [2] })
  await vi.waitFor(() => expect(known.e!.done).toEqual(new Set([1])), 3000)
})
