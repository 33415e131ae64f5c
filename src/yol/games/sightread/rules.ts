import type { TimedTarget } from '../../kit/staff/timedTune'

export interface PracticeStep {
  index: number
  /** Where the awaited pad lies; nothing when this was it. */
  hint?: 'higher' | 'lower'
}

/** The cursor waits on a note until its pad is tapped. */
export function practiceStep(index: number, awaited: number, tapped: number): PracticeStep {
  if (tapped === awaited) return { index: index + 1 }
  return { index, hint: tapped < awaited ? 'higher' : 'lower' }
}

/** The note under the cursor, and how far it is on the way to the next. */
export function cursorPosition(targets: TimedTarget[], elapsedMs: number): number {
  if (targets.length === 0 || elapsedMs <= 0) return 0
  const reached = targets.filter(({ ms }) => ms <= elapsedMs).length - 1
  const next = targets[reached + 1]
  if (!next) return reached
  const { ms } = targets[reached]
  return reached + (elapsedMs - ms) / Math.max(1, next.ms - ms)
}
