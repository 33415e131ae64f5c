import type { LessonPack } from '../pack'
import type { ActivityDraft } from './activity'

/** How a list names an activity: the kind as a translation key, then the name and the step. */
export interface ActivityLabel {
  kindKey: string
  /** Empty where the kind says it all. */
  name: string
  /** Counted from 1. */
  step: { index: number; count: number } | null
}

export function activityLabel(
  { kind, payload }: ActivityDraft,
  language: 'tr' | 'en',
): ActivityLabel {
  const label = { kindKey: `live.kind.${kind}`, name: '', step: null }
  switch (kind) {
    case 'dictation_set':
      return { ...label, name: payload.set.title }
    case 'piece':
      return { ...label, name: payload.title }
    case 'home_game':
      return label
    case 'lesson_pack':
      return {
        kindKey: `live.kind.pack_${payload.step.kind}`,
        name: payload.title[language],
        step: { index: payload.stepIndex + 1, count: payload.stepCount },
      }
  }
}

/** One step of a week as an activity; null when the week has no such step. */
export function lessonPackActivity(pack: LessonPack, stepIndex: number): ActivityDraft | null {
  const step = pack.steps[stepIndex]
  if (!step) return null
  const { course, week, title, level, scaleId, steps } = pack
  const stepCount = steps.length
  return {
    kind: 'lesson_pack',
    payload: { course, week, title, level, scaleId, stepIndex, stepCount, step },
  }
}
