import { forget, KEPT, keep, readKept } from '../drawer'

// A lesson takes longer than a child's patience or a tablet's battery. What was done of it stays
// until the week is finished.

export function readStepsDone(week: number): number[] {
  const stored = readKept(KEPT.steps + week)
  return Array.isArray(stored) ? stored.filter(Number.isInteger) : []
}

export function keepStepsDone(week: number, steps: readonly number[] | undefined): void {
  if (steps) keep(KEPT.steps + week, steps)
  else forget(KEPT.steps + week)
}
