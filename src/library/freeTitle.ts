import { cutText } from '@tuvo/kiremo'

export const MAX_TITLE_LENGTH = 60

/** A number at the end counts the pieces of one name; behind a dot it is a lesson's week. */
const COUNTED = /^(.*[^\s·]) (\d{1,3})$/

/** The title if no other piece has it, or else the next free one: "Bahar", "Bahar 2", "Bahar 3". */
export function freeTitle(title: string, taken: readonly string[]): string {
  if (!taken.includes(title)) return title
  const [, name = title, count = '1'] = COUNTED.exec(title) ?? []
  const next = ` ${Number(count) + 1}`
  return freeTitle(cutText(name, MAX_TITLE_LENGTH - next.length) + next, taken)
}
