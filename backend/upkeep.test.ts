import { afterEach, expect, it, vi } from 'vitest'
import type { Database } from './database'
import { everyDay } from './upkeep'

const MINUTE_MS = 60_000

afterEach(() => vi.useRealTimers())

it("ends yesterday's lessons in the morning, and does the other work once a day", async () => {
  vi.useFakeTimers({ now: new Date('2026-12-21T15:00Z') })
  const done: string[] = []
  const note = (what: string) => async () => {
    done.push(what)
  }
  const database = { run: note('tidy'), clean: note('clean'), hasRoom: () => true }
  const work = vi.fn(note('copy'))
  const said: string[] = []
  const upkeep = everyDay(database as unknown as Database, work, (line) => said.push(line))
  await upkeep.ready
  expect(done.splice(0)).toEqual(['tidy', 'clean', 'copy'])

  // A laptop that sleeps doesn't count the hours.
  vi.setSystemTime(new Date('2026-12-22T07:00Z'))
  work.mockRejectedValueOnce(new Error('ENOSPC'))
  await vi.advanceTimersByTimeAsync(5 * MINUTE_MS)
  expect(done.splice(0)).toEqual(['tidy', 'clean'])
  expect(said).toEqual(['The daily copy failed: the disk is full'])
  await vi.advanceTimersByTimeAsync(50 * MINUTE_MS)
  expect(done.splice(0)).not.toContain('clean')
  await vi.advanceTimersByTimeAsync(4 * 60 * MINUTE_MS)
  expect(done.splice(0).filter((what) => what !== 'tidy')).toEqual(['clean', 'copy'])

  // The clock was years ahead for a while.
  for (const time of ['2036-01-01T08:00Z', '2026-12-23T08:00Z']) {
    vi.setSystemTime(new Date(time))
    await vi.advanceTimersByTimeAsync(5 * MINUTE_MS)
    expect(done.splice(0)).toEqual(['tidy', 'clean', 'copy'])
  }
  upkeep.stop()
})
