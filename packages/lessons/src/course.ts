/** The one course there is. Its name is also the folder of its packs and their narration. */
export const COURSE_ID = 'zunu-ile-bestecilik'
export const WEEK_COUNT = 16
export const COURSE_WEEKS = Array.from({ length: WEEK_COUNT }, (_, index) => index + 1)
export const CONCERT_WEEKS = [8, 16]

export const isCourseWeek = (week: number) => week >= 1 && week <= WEEK_COUNT
export const isConcertWeek = (week: number) => CONCERT_WEEKS.includes(week)

/** Relative to the address the application is served from. */
export function packUrl(week: number): string {
  return `packs/${COURSE_ID}/hafta-${String(week).padStart(2, '0')}.json`
}
