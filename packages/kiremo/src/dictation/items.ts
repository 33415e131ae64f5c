import type { DictationQuestion } from './set'

type Items = readonly DictationQuestion[]

export function removeSetItem(items: Items, index: number): DictationQuestion[] {
  return items.filter((_, place) => place !== index)
}

/** Swaps a question with the one `offset` places on; the same list when there is none. */
export function moveSetItem(items: Items, index: number, offset: number): Items {
  const other = index + offset
  const moved = [...items]
  if (!items[index] || !items[other]) return items
  moved[index] = items[other]
  moved[other] = items[index]
  return moved
}

export function setItemScoreLength(
  items: Items,
  index: number,
  scoreLength: boolean,
): DictationQuestion[] {
  return items.map((item, place) => (place === index ? { ...item, scoreLength } : item))
}
