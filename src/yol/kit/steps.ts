import { COURSE_ID, type PackStep, type StepKind } from '@tuvo/lessons'

const twoDigits = (n: number) => String(n).padStart(2, '0')

/** The word by which the path chooses a step's texts, icon, minutes and game. */
export function stepKindOf(step: PackStep): StepKind {
  if (step.kind !== 'task') return step.kind
  if (step.tool === 'game') return step.game?.kind ?? 'read'
  return step.tool ?? 'read'
}

export function stepNeedsActivity(step: PackStep): boolean {
  return stepKindOf(step) !== 'read'
}

/** The number under which a step's narration is kept; steps keep theirs when they move. */
export function narrationIndex(step: PackStep, position: number): number {
  return step.kind === 'task' && step.sesAdim ? step.sesAdim - 1 : position
}

export function narrationUrl(
  week: number,
  narration: number,
  hasNarration: boolean,
  fresh = false,
): string | undefined {
  if (!hasNarration) return undefined
  const recording = `adim-${twoDigits(narration + 1)}${fresh ? '.yeni' : ''}`
  return `packs/${COURSE_ID}/ses/hafta-${twoDigits(week)}/${recording}.tr.mp3`
}

/** The address of a task's narration; other steps have none. */
export function stepNarrationUrl(
  week: number,
  step: PackStep,
  position: number,
): string | undefined {
  const isTask = step.kind === 'task'
  return narrationUrl(week, narrationIndex(step, position), isTask, isTask && step.ses === false)
}

export function nextStepIndex(index: number, count: number): number {
  return Math.min(Math.max(count - 1, 0), index + 1)
}

export function previousStepIndex(index: number): number {
  return Math.max(0, index - 1)
}

export function isLastStep(index: number, count: number): boolean {
  return index >= count - 1
}
