import { beforeEach, describe, expect, it, vi } from 'vitest'
import { HOMEWORK_DONE_EVENT, isSameProgressOwner } from './yolProgress'

const KEY = 'ravelo.yol.v1'

let restarts = 0

/** A store as after a restart with this stored text. */
async function restart(stored?: string) {
  if (stored !== undefined) localStorage.setItem(KEY, stored)
  restarts += 1
  const module: typeof import('./yolProgress') = await import(
    /* @vite-ignore */ `./yolProgress.ts?restart=${restarts}`
  )
  return module.useYolProgress
}

function record(completed: number[], homeworkPending: number[] = [], unlockAll = false): string {
  return JSON.stringify({ v: 1, completed, unlockAll, homeworkPending })
}

beforeEach(() => localStorage.clear())

describe('the progress on the path', () => {
  it('is read back after a restart, and broken records count as none', async () => {
    const store = await restart(record([2, 1, 2]))
    expect(store.getState()).toMatchObject({ progress: { completed: [1, 2] }, autoRead: true })
    store.getState().setAutoRead(false)
    expect((await restart('{')).getState()).toMatchObject({
      progress: { completed: [] },
      autoRead: false,
    })
  })

  it('goes from week to week, with the homework between', async () => {
    const store = await restart()
    const { finishWeek, finishHomework } = store.getState()
    const heard: unknown[] = []
    const listen = (event: Event) => heard.push((event as CustomEvent).detail)
    window.addEventListener(HOMEWORK_DONE_EVENT, listen)

    finishWeek(3)
    expect(localStorage.getItem(KEY)).toBeNull()
    finishWeek(1, true)
    finishWeek(2)
    expect(store.getState().progress).toMatchObject({ completed: [1], homeworkPending: [1] })
    finishHomework(1)
    finishWeek(2)
    expect((await restart()).getState().progress.completed).toEqual([1, 2])
    finishHomework(5)
    expect(heard).toEqual([{ week: 1 }, { week: 5 }])
    window.removeEventListener(HOMEWORK_DONE_EVENT, listen)
  })

  it('goes on from what another window has done meanwhile', async () => {
    const store = await restart()
    const other = document.body.appendChild(document.createElement('iframe'))
    other.contentWindow?.localStorage.setItem(KEY, record([1, 2, 3]))
    await expect.poll(() => store.getState().progress.completed).toEqual([1, 2, 3])
    store.getState().finishWeek(4)
    expect((await restart()).getState().progress.completed).toEqual([1, 2, 3, 4])
    other.remove()
  })

  it('remembers each step of this visit once', async () => {
    const store = await restart()
    store.getState().markStepDone(4, 2)
    const { stepsDone } = store.getState()
    store.getState().markStepDone(4, 2)
    expect(store.getState().stepsDone).toBe(stepsDone)
    expect(stepsDone).toEqual({ 4: [2] })
  })
})

describe('progress from the backend', () => {
  it('adds finished weeks and replaces the homework', async () => {
    const store = await restart(record([1, 2], [2]))
    store.getState().mergeRemote({ completed: [3, 1, 2, 17], pending: [3, 9, 17] })
    expect((await restart()).getState().progress).toMatchObject({
      completed: [1, 2, 3],
      homeworkPending: [3],
    })

    const changes = vi.fn()
    store.subscribe(changes)
    store.getState().mergeRemote({ completed: [1], pending: [3] })
    expect(changes).not.toHaveBeenCalled()
  })

  it("leaves nothing of another student's, not even the opened weeks", async () => {
    const store = await restart(record([1, 2], [], true))
    store.getState().mergeRemote({ completed: [1, 2], pending: [] }, true)
    expect(store.getState().progress).toMatchObject({ completed: [1, 2], unlockAll: false })
  })

  it('knows whose progress the device holds', () => {
    expect(isSameProgressOwner(null, 's1')).toBe(true)
    expect(isSameProgressOwner('s1', 's1')).toBe(true)
    expect(isSameProgressOwner('s2', 's1')).toBe(false)
  })
})
