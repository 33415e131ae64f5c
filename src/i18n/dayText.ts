const DAY_LENGTH = '2026-12-25'.length

/** A stored day or moment as people write the day, such as 25.12.2026. */
export function dayText(stored: string, language: string): string {
  // A day without a time would begin in Greenwich, and be the day before in the west.
  const moment = stored.length === DAY_LENGTH ? `${stored}T12:00` : stored
  return new Date(moment).toLocaleDateString(language)
}
