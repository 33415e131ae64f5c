/** The entries once each, from the least to the greatest; texts compare by their characters. */
export function sortedOnce<Entry extends number | string>(entries: readonly Entry[]): Entry[] {
  return [...new Set(entries)].sort((a, b) => (a < b ? -1 : 1))
}
