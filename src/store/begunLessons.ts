import { readJson, safeStorage, writeJson } from '../platform'

// A lesson takes longer than a child's patience or a tablet's battery. What was done of it stays
// until the week is finished.

const STEPS = 'ravelo.yol.steps.v1.'
/** The piece that is written in a lesson. */
export const LESSON_PIECE = 'ravelo.yol.piece.v1.'

export function readStepsDone(week: number): number[] {
  const stored = readJson(STEPS + week)
  return Array.isArray(stored) ? stored.filter(Number.isInteger) : []
}

export function keepStepsDone(week: number, steps: readonly number[] | undefined): void {
  if (steps) writeJson(STEPS + week, steps)
  else safeStorage.remove(STEPS + week)
}

/** Takes all lessons that were begun from this device, for the child whose they are. */
export function takeBegunLessons(): Record<string, string> {
  const lessons: Record<string, string> = {}
  for (const key of safeStorage.keys(STEPS, LESSON_PIECE)) {
    lessons[key] = safeStorage.read(key) ?? ''
    safeStorage.remove(key)
  }
  return lessons
}

export function putBegunLessons(lessons: Record<string, string>): void {
  for (const [key, text] of Object.entries(lessons)) safeStorage.write(key, text)
}
