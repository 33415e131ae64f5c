import { expect, test } from 'vitest'
import {
  completeWeekStar,
  EMPTY_REWARDS,
  localDateKey,
  parseRewards,
  seedLessonStars,
  starsOfWeek,
  streakOf,
  totalStars,
} from './rewards'

const march = (day: number) => new Date(2026, 2, day, 0, 30)

test("names a day by the device's own calendar", () => {
  expect(localDateKey(march(5))).toBe('2026-03-05')
})

test.each([
  [['2026-03-03', '2026-03-04'], '2026-03-05', 2, false],
  [['2026-03-03', '2026-03-04', '2026-03-05'], '2026-03-05', 3, true],
  [['2026-03-03', '2026-03-04'], '2026-03-06', 0, false],
  [['2026-12-31', '2027-01-01'], '2027-01-01', 2, true],
  [['2026-03-28', '2026-03-29', '2026-03-30'], '2026-03-30', 3, true],
])('the days %j make on %s a streak of %i', (days, today, count, activeToday) => {
  expect(streakOf(days, today)).toEqual({ days: count, activeToday })
})

test('rewards three days in a row, each week once', () => {
  const first = completeWeekStar(EMPTY_REWARDS, 'lesson', 1, march(3))
  expect(first).toMatchObject({
    starsEarned: 1,
    newBadges: ['first_lesson'],
    streak: { days: 1, activeToday: true },
  })
  const again = completeWeekStar(first.state, 'lesson', 1, march(3))
  expect(again).toMatchObject({ starsEarned: 0, newBadges: [] })
  expect(again.state).toBe(first.state)

  const second = completeWeekStar(first.state, 'homework', 1, march(4))
  const third = completeWeekStar(second.state, 'lesson', 1, march(5))
  expect(third).toMatchObject({ starsEarned: 0, newBadges: ['streak_3'] })
  const later = completeWeekStar(third.state, 'lesson', 17, march(20))
  expect(later.state.badges).toEqual(['first_lesson', 'streak_3'])
  expect([totalStars(later.state), starsOfWeek(later.state, 1)]).toEqual([2, 2])
})

test('the last week of the path earns its badge, homework does not count for it', () => {
  const weeks = Array.from({ length: 15 }, (_, i) => i + 1)
  const nearly = { ...seedLessonStars(EMPTY_REWARDS, weeks), homeworkStars: weeks }
  const { newBadges } = completeWeekStar(nearly, 'homework', 16, march(1))
  expect(newBadges).toEqual(['first_lesson', 'weeks_5', 'weeks_10'])
  expect(completeWeekStar(nearly, 'lesson', 16, march(1)).newBadges).toContain('all_path')
})

test('gives earlier lessons their stars once', () => {
  const seeded = seedLessonStars(EMPTY_REWARDS, [10, 2, 2, 17])
  expect(seeded.lessonStars).toEqual([2, 10])
  expect(seedLessonStars(seeded, [2])).toBe(seeded)
})

test('reads back the last 400 days, and nothing from a broken record', () => {
  const days = Array.from({ length: 450 }, (_, i) => localDateKey(new Date(2026, 0, 1 + i)))
  const stored = { ...EMPTY_REWARDS, days: [...days].reverse() }
  expect(parseRewards(stored).days).toEqual(days.slice(50))
  expect(parseRewards({ ...stored, days: ['2026-3-5'] })).toBe(EMPTY_REWARDS)
  expect(parseRewards({ ...stored, lessonStars: [17] })).toBe(EMPTY_REWARDS)
})
