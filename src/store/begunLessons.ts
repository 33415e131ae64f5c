import { forget, KEPT, keep, readKept } from '../drawer'

// A child may leave a lesson half done, or the tablet's battery may die. So the steps that are done
// are kept until the week is finished.

export function readStepsDone(week: number): number[] {
  const stored = readKept(KEPT.steps + week)
  return Array.isArray(stored) ? stored.filter(Number.isInteger) : []
}

export function keepStepsDone(week: number, steps: readonly number[] | undefined): void {
  if (steps) keep(KEPT.steps + week, steps)
  else forget(KEPT.steps + week)
}
