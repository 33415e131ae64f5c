import { ensureAudioRunning } from '@tuvo/dsp'
import { afterEach, beforeAll, beforeEach, vi } from 'vitest'
import { page } from 'vitest/browser'

const SLICE_MS = 50

function nextTask(): Promise<void> {
  return new Promise((resolve) => {
    const { port1, port2 } = new MessageChannel()
    port1.onmessage = () => {
      port1.close()
      resolve()
    }
    port2.postMessage(undefined)
  })
}

/** Waits until the screen shows what has happened, also by promises that are still open. */
async function drawn(): Promise<void> {
  await nextTask()
  await nextTask()
}

/** Gives the tests of a file a clock of their own, on which seconds pass at once. */
export function runOnFastTime(): void {
  // Some games wait for the sound before they begin, and it starts in real time.
  beforeAll(() => ensureAudioRunning())
  beforeEach(() => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] })
  })
  afterEach(() => {
    vi.useRealTimers()
  })
}

/** Lets time pass on the fast clock, and the screen follow it. */
export async function pass(ms: number): Promise<void> {
  for (let left = ms; left > 0; left -= SLICE_MS) {
    await vi.advanceTimersByTimeAsync(Math.min(left, SLICE_MS))
    await drawn()
  }
}

/** Presses a button at once: a real pointer would take its time. */
export async function press(testId: string): Promise<void> {
  const button = page.getByTestId(testId).element()
  if (!(button instanceof HTMLElement)) throw new Error(`${testId} can't be pressed`)
  button.click()
  await drawn()
}
