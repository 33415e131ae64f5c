import { readQuery } from '../platform'

/** Whether the page was opened by a return from the sign-in page of Tuvo accounts. */
export function isTuvoReturn(): boolean {
  return Boolean(readQuery('kod') && readQuery('durum'))
}
