import type { PackStep, StepKind } from '@tuvo/lessons'
import type { Locale } from '@tuvo/theory'
import { stepKindOf, stepNeedsActivity } from '../kit/steps'

/** What the player needs to know of a step, whatever its kind. */
export interface StepFacts {
  kind: StepKind
  needsActivity: boolean
  /** It has a tune or a game that can be played again. */
  hasPlay: boolean
  hasTarget: boolean
  text: string
  hint: string | undefined
}

export function factsOf(step: PackStep, language: Locale): StepFacts {
  const task = step.kind === 'task' ? step : undefined
  return {
    kind: stepKindOf(step),
    needsActivity: stepNeedsActivity(step),
    hasPlay: Boolean(task?.play ?? task?.game),
    hasTarget: task?.target !== undefined,
    text: task?.text[language] ?? '',
    hint: task?.hint?.[language],
  }
}
