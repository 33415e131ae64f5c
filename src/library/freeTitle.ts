import { cutText } from '@tuvo/kiremo'

export const MAX_TITLE_LENGTH = 60

/** A name, the number that counts the pieces of that name, and a lesson's week. */
const PARTS = /^(.*?)(?: (\d{1,3}))?( · \d+)?$/s

/** The title if no other piece has it, or else the next free one: "Bahar", "Bahar 2", "Bahar 3". */
export function freeTitle(title: string, taken: readonly string[]): string {
  if (!taken.includes(title)) return title
  const [, name = '', count = '1', week = ''] = PARTS.exec(title) ?? []
  const ending = ` ${Number(count) + 1}${week}`
  return freeTitle(cutText(name, MAX_TITLE_LENGTH - ending.length) + ending, taken)
}
