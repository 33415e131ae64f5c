import { getSetting, putSetting } from '../db'

/** No celebration is kept back for longer. */
const LONGEST_WAIT_MS = 2000

let underWay: Promise<unknown> = Promise.resolve()

/**
 * Browsers write their key-value storage to the disk only seconds later, and lose it when they are
 * killed before. What can't be earned again in a moment is therefore kept in the database too.
 */
export function keepCopy(key: string, record: object | null): void {
  underWay = Promise.all([underWay, putSetting(key, record)])
}

export const readCopy = getSetting

/** Resolves when every copy is in the database for good, or can't be. */
export function whenCopiesLast(): Promise<unknown> {
  const wait = new Promise((resolve) => setTimeout(resolve, LONGEST_WAIT_MS))
  return Promise.race([underWay, wait])
}
