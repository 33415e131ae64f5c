/** Every list of so many entries, one at a time: they are too many to hold. */
function* lists<Entry>(choices: readonly Entry[], length: number): Generator<Entry[]> {
  if (length === 0) {
    yield []
    return
  }
  for (const start of lists(choices, length - 1))
    for (const choice of choices) yield [...start, choice]
}

/** The first list of one of the lengths that wins; nothing when none does. */
export function findList<Entry>(
  choices: readonly Entry[],
  lengths: readonly number[],
  wins: (list: Entry[]) => boolean,
): Entry[] | undefined {
  for (const length of lengths)
    for (const list of lists(choices, length)) if (wins(list)) return list
  return undefined
}

export const lastOf = <Entry>(list: readonly Entry[]) => list[list.length - 1]

export const countUp = (from: number, to: number) =>
  Array.from({ length: Math.max(0, to - from + 1) }, (_, i) => from + i)
