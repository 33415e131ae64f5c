import type { LessonPack, PackStep } from './schema'

/** The week's homework, which is always its last step. */
export function homeworkStep(pack: LessonPack): PackStep | undefined {
  const last = pack.steps[pack.steps.length - 1]
  return last?.kind === 'task' && last.homework ? last : undefined
}

/** The lesson: all that is played before the homework. */
export function stepsWithoutHomework(pack: LessonPack): PackStep[] {
  return homeworkStep(pack) ? pack.steps.slice(0, -1) : pack.steps
}
