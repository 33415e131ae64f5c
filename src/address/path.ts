import { WEEK_COUNT } from '@tuvo/lessons/progress'

/** A step of a week, counted from 0. */
export interface LessonStep {
  week: number
  step: number
}

function queryOf(hash: string): URLSearchParams {
  const start = hash.indexOf('?')
  return new URLSearchParams(start < 0 ? '' : hash.slice(start + 1))
}

/** Reads a number of one or two digits, from 1 on; nothing else counts as one. */
function smallNumber(text: string | null | undefined): number | undefined {
  const value = text && /^\d{1,2}$/.test(text) ? Number(text) : 0
  return value >= 1 ? value : undefined
}

function weekNumber(text: string | null | undefined): number | undefined {
  const week = smallNumber(text)
  return week !== undefined && week <= WEEK_COUNT ? week : undefined
}

function stepIndex(query: URLSearchParams): number | undefined {
  const step = smallNumber(query.get('adim'))
  return step === undefined ? undefined : step - 1
}

function twoDigits(week: number): string {
  return String(week).padStart(2, '0')
}

export function weekFromHash(hash: string): number | undefined {
  return weekNumber(hash.match(/^#?yol\/hafta-(\d+)(?:\?|$)/)?.[1])
}

export function isHomeworkHash(hash: string): boolean {
  return queryOf(hash).get('odev') === '1'
}

export function stepFromHash(hash: string): number | undefined {
  return stepIndex(queryOf(hash))
}

export function weekHash(week: number): string {
  return `#yol/hafta-${twoDigits(week)}`
}

export function homeworkHash(week: number): string {
  return `${weekHash(week)}?odev=1`
}

export function stepHash(week: number, step: number): string {
  return `${weekHash(week)}?adim=${step + 1}`
}

/** A step by its place among those shown, in the lesson or in the homework. */
export function placeHash(week: number, step: number, isHomework: boolean): string {
  return isHomework ? `${homeworkHash(week)}&adim=${step + 1}` : stepHash(week, step)
}

/** A child's live lesson, and the teacher's desk with its board. */
const classScreens = ['ders', 'ogretmen'] as const

/**
 * A step that a class plays in its live lesson, also when the child's own path hasn't reached its
 * week. It leads back to the screen it was opened from.
 */
export function guestStepHash(
  week: number,
  step: number,
  from: (typeof classScreens)[number],
): string {
  return `${stepHash(week, step)}&donus=${from}`
}

/** The screen of a game that the teacher sent. */
export function sentGameHash(game: 'dikte' | 'oyun'): string {
  return `#${game}?donus=ders`
}

/** Where a class's step or game leads back to; nothing for the child's own. */
export function guestReturnFromHash(hash: string): string | undefined {
  const from = classScreens.find((screen) => screen === queryOf(hash).get('donus'))
  return from && `#${from}`
}

/** Lets a screen opened from a lesson step offer the way back to it. */
export function lessonReturnQuery(week: number, step: number): string {
  return `?ders=${twoDigits(week)}&adim=${step + 1}`
}

export function lessonReturnFromHash(hash: string): LessonStep | undefined {
  const query = queryOf(hash)
  const week = weekNumber(query.get('ders'))
  const step = stepIndex(query)
  return week === undefined || step === undefined ? undefined : { week, step }
}
