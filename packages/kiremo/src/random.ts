/** Answers the next number from 0 up to, but not including, 1. */
export type Random = () => number

/** The mulberry32 generator: one seed gives the same numbers on every device. */
export function seededRandom(seed: number): Random {
  let state = seed >>> 0
  return () => {
    state = (state + 0x6d2b79f5) >>> 0
    let mixed = Math.imul(state ^ (state >>> 15), state | 1)
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61)
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32
  }
}

export function pickRandom<Item>(random: Random, list: readonly Item[]): Item {
  if (list.length === 0) throw new RangeError('Boş listeden seçilemez')
  return list[Math.floor(random() * list.length)]!
}

/** A seed of its own for a screen that was given none. */
export function freshSeed(): number {
  return Math.floor(Math.random() * 2 ** 32)
}
