/** Splits what is printed into pages. */
export function chunkCards<Card>(items: readonly Card[], perPage: number): Card[][] {
  if (!Number.isInteger(perPage) || perPage < 1) throw new Error('chunkCards: perPage >= 1 olmalı')
  const pageCount = Math.ceil(items.length / perPage)
  return Array.from({ length: pageCount }, (_, page) =>
    items.slice(page * perPage, (page + 1) * perPage),
  )
}
