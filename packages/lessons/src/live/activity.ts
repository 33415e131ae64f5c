import type { DictationSet, KiremoFile } from '@tuvo/kiremo'
import { type LevelId, MAIN_LEVELS } from '@tuvo/theory'
import type { LocalizedText, PackStep, TaskStep } from '../pack'

/** What a run of the home game starts with. */
export interface HomeGameSettings {
  rounds: number
  level: LevelId
  scaleId: string
}

/**
 * Only the text of a task is sent: each tablet plays the step from its own pack. Where the tablet
 * can't read the text, it is left out.
 */
export type SentStep =
  Exclude<PackStep, TaskStep> | (Pick<TaskStep, 'kind'> & { text?: LocalizedText })

/** One step of a week's pack, with what it needs to know of the pack. */
export interface SentPackStep {
  course: string
  week: number
  title: LocalizedText
  /** Any text: a teacher's newer version may have further levels. */
  level: string
  scaleId: string
  stepIndex: number
  stepCount: number
  step: SentStep
}

/** What a teacher gives to the class in a live lesson. */
export type ActivityDraft =
  | { kind: 'dictation_set'; payload: { set: DictationSet } }
  | { kind: 'piece'; payload: { title: string; file: KiremoFile } }
  | { kind: 'home_game'; payload: HomeGameSettings }
  | { kind: 'lesson_pack'; payload: SentPackStep }

export type LiveActivity = ActivityDraft & {
  id: string
  /** Milliseconds since 1970. */
  sentAt: number
}

/** Whoever comes back to a lesson gets its activities in another order than they were sent. */
export function latestFirst<Entry extends { activity: LiveActivity }>(
  entries: readonly Entry[],
): Entry[] {
  return [...entries].sort((a, b) => b.activity.sentAt - a.activity.sentAt)
}

/** The step that an activity plays, as in a lesson pack. */
export function stepFromActivity({ kind, payload }: LiveActivity): SentStep {
  switch (kind) {
    case 'dictation_set':
      return { kind, set: payload.set }
    case 'piece':
      return { kind: 'example', file: payload.file }
    case 'home_game':
      return { kind, rounds: payload.rounds }
    case 'lesson_pack':
      return payload.step
  }
}

/** The home game of an activity, at a level and in a scale that the game knows; null without one. */
export function homeGameSettingsFromActivity({
  kind,
  payload,
}: LiveActivity): HomeGameSettings | null {
  if (kind === 'home_game') return payload
  if (kind !== 'lesson_pack' || payload.step.kind !== 'home_game') return null
  const level = MAIN_LEVELS.find((id) => id === payload.level) ?? 'kutu'
  return {
    rounds: payload.step.rounds,
    level,
    scaleId: payload.scaleId === 'minor' ? 'minor' : 'major',
  }
}

/** How many answers an activity expects; one without any takes no result. */
export function activityItemCount(activity: LiveActivity): number {
  const step = stepFromActivity(activity)
  if (step.kind === 'dictation_set') return step.set.items.length
  return step.kind === 'home_game' ? step.rounds : 0
}
