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
  /** There is always something to look at when it is done together with the child. */
  canShow: boolean
  text: string
  hint: string | undefined
}

export function factsOf(step: PackStep, language: Locale): StepFacts {
  const task = step.kind === 'task' ? step : undefined
  const kind = stepKindOf(step)
  return {
    kind,
    needsActivity: stepNeedsActivity(step),
    hasPlay: Boolean(task?.play ?? task?.game),
    hasTarget: task?.target !== undefined,
    canShow: !task?.game && !['dictation', 'dictation_set', 'home_game'].includes(kind),
    text: task?.text[language] ?? '',
    hint: task?.hint?.[language],
  }
}
