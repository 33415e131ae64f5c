import { KEPT, keep, readKept } from '../../drawer'
import { isRecord } from '../../platform'
import { atLeastOneMinute } from './minutes'

/** How long the steps were really on screen: seconds by week and step. */
export interface StepTimes {
  v: 1
  weeks: Record<string, Record<string, number>>
}

function soundSeconds(steps: unknown): [string, number][] {
  if (!isRecord(steps)) return []
  return Object.entries(steps).filter(
    (entry): entry is [string, number] => Number.isFinite(entry[1]) && Number(entry[1]) > 0,
  )
}

/** Keeps what is sound of a stored record. */
export function normalizeStepTimes(value: unknown): StepTimes {
  const weeks = isRecord(value) && value.v === 1 && isRecord(value.weeks) ? value.weeks : {}
  const sound = Object.entries(weeks).flatMap(([week, steps]) => {
    const seconds = soundSeconds(steps)
    return seconds.length > 0 ? [[week, Object.fromEntries(seconds)]] : []
  })
  return { v: 1, weeks: Object.fromEntries(sound) }
}

export function readStepTimes(): StepTimes {
  return normalizeStepTimes(readKept(KEPT.stepTimes))
}

export function writeStepTimes(times: StepTimes): void {
  keep(KEPT.stepTimes, times, true)
}

export function addStepSeconds(
  times: StepTimes,
  week: number,
  step: number,
  seconds: number,
): StepTimes {
  if (!Number.isFinite(seconds) || seconds <= 0) return times
  const steps = times.weeks[week] ?? {}
  const total = Math.round(((steps[step] ?? 0) + seconds) * 10) / 10
  return { ...times, weeks: { ...times.weeks, [week]: { ...steps, [step]: total } } }
}

export function weekSeconds(times: StepTimes, week: number): number {
  return Object.values(times.weeks[week] ?? {}).reduce((sum, seconds) => sum + seconds, 0)
}

/** The weeks that were played, from the first on. */
export function weekTimes(times: StepTimes): { week: number; seconds: number }[] {
  return Object.keys(times.weeks)
    .map((week) => ({ week: Number(week), seconds: weekSeconds(times, Number(week)) }))
    .filter(({ seconds }) => seconds > 0)
    .sort((a, b) => a.week - b.week)
}

export function minutesOf(seconds: number): number {
  return seconds > 0 ? atLeastOneMinute(seconds / 60) : 0
}
