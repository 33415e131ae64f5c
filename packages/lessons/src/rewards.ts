import { isCourseWeek, WEEK_COUNT } from './course'
import * as s from './schema'
import { sortedOnce } from './sorted'

const KEPT_DAYS = 400
const DAY_MS = 86_400_000

/** In the order in which they are shown. */
export const BADGE_IDS = [
  'first_lesson',
  'streak_3',
  'streak_7',
  'weeks_5',
  'weeks_10',
  'all_path',
] as const
export type BadgeId = (typeof BADGE_IDS)[number]

const weeks = s.array(s.int().min(1).max(WEEK_COUNT))

const rewardsSchema = s.object({
  v: s.literal(1),
  lessonStars: weeks,
  homeworkStars: weeks,
  days: s.array(s.pattern(/^\d{4}-\d{2}-\d{2}$/)),
  badges: s.array(s.enum(BADGE_IDS)),
})

/** The weeks with a star for their lesson and for their homework, active days, and badges. */
export type YolRewards = s.infer<typeof rewardsSchema>

export interface Streak {
  days: number
  activeToday: boolean
}

export interface RewardResult {
  state: YolRewards
  starsEarned: 0 | 1
  newBadges: BadgeId[]
  streak: Streak
}

export const EMPTY_REWARDS: YolRewards = {
  v: 1,
  lessonStars: [],
  homeworkStars: [],
  days: [],
  badges: [],
}

function tidy({ lessonStars, homeworkStars, days, badges }: YolRewards): YolRewards {
  return {
    v: 1,
    lessonStars: sortedOnce(lessonStars),
    homeworkStars: sortedOnce(homeworkStars),
    days: sortedOnce(days).slice(-KEPT_DAYS),
    badges: sortedOnce(badges),
  }
}

export function parseRewards(stored: unknown): YolRewards {
  const result = rewardsSchema.safeParse(stored)
  return result.success ? tidy(result.data) : EMPTY_REWARDS
}

/** Joins two records of the same child. Nothing is lost: rewards are never taken away. */
export function joinRewards(one: YolRewards, other: YolRewards): YolRewards {
  return tidy({
    v: 1,
    lessonStars: [...one.lessonStars, ...other.lessonStars],
    homeworkStars: [...one.homeworkStars, ...other.homeworkStars],
    days: [...one.days, ...other.days],
    badges: [...one.badges, ...other.badges],
  })
}

/** The day as the device's calendar shows it, such as 2026-03-05. */
export function localDateKey(date: Date): string {
  const twoDigits = (part: number) => String(part).padStart(2, '0')
  const year = String(date.getFullYear()).padStart(4, '0')
  return `${year}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`
}

/** Counts calendar days, so that a change of the clocks can't break a streak. */
function dayNumber(key: string): number {
  const [year, month, day] = key.split('-').map(Number)
  return Math.round(Date.UTC(year, month - 1, day) / DAY_MS)
}

/** The days in a row up to today, or up to yesterday while today may still join them. */
export function streakOf(days: readonly string[], today: string): Streak {
  const active = new Set(days.map(dayNumber))
  const activeToday = active.has(dayNumber(today))
  const last = activeToday ? dayNumber(today) : dayNumber(today) - 1
  let count = 0
  while (active.has(last - count)) count++
  return { days: count, activeToday }
}

export function badgesFor(rewards: YolRewards, today: string): BadgeId[] {
  const lessons = rewards.lessonStars.length
  const streak = streakOf(rewards.days, today).days
  const isEarned: Record<BadgeId, boolean> = {
    first_lesson: lessons >= 1,
    streak_3: streak >= 3,
    streak_7: streak >= 7,
    weeks_5: lessons >= 5,
    weeks_10: lessons >= 10,
    all_path: lessons >= WEEK_COUNT,
  }
  return BADGE_IDS.filter((badge) => isEarned[badge])
}

/** Records a finished lesson or homework. The same record comes back when it changes nothing. */
export function completeWeekStar(
  rewards: YolRewards,
  kind: 'lesson' | 'homework',
  week: number,
  date: Date,
): RewardResult {
  const today = localDateKey(date)
  const stars = kind === 'lesson' ? 'lessonStars' : 'homeworkStars'
  const isNewStar = isCourseWeek(week) && !rewards[stars].includes(week)
  const updated = {
    ...rewards,
    days: sortedOnce([...rewards.days, today]).slice(-KEPT_DAYS),
    [stars]: isNewStar ? sortedOnce([...rewards[stars], week]) : rewards[stars],
  }
  const newBadges = badgesFor(updated, today).filter((badge) => !rewards.badges.includes(badge))
  const isChanged = isNewStar || newBadges.length > 0 || !rewards.days.includes(today)
  return {
    state: isChanged
      ? { ...updated, badges: sortedOnce([...rewards.badges, ...newBadges]) }
      : rewards,
    starsEarned: isNewStar ? 1 : 0,
    newBadges,
    streak: streakOf(updated.days, today),
  }
}

/** Gives the lessons finished before there were rewards their stars. */
export function seedLessonStars(rewards: YolRewards, weeks: readonly number[]): YolRewards {
  const lessonStars = sortedOnce([...rewards.lessonStars, ...weeks.filter(isCourseWeek)])
  if (lessonStars.length === rewards.lessonStars.length) return rewards
  return { ...rewards, lessonStars }
}

export function totalStars(rewards: YolRewards): number {
  return rewards.lessonStars.length + rewards.homeworkStars.length
}

export function starsOfWeek(rewards: YolRewards, week: number): number {
  return Number(rewards.lessonStars.includes(week)) + Number(rewards.homeworkStars.includes(week))
}
