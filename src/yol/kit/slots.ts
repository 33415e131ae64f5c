/** Places that hold one thing each, or nothing. */
export type Slots<Thing> = readonly (Thing | undefined)[]

export const emptySlots = <Thing>(count: number): Slots<Thing> =>
  Array.from({ length: count }, () => undefined)

/** Puts a thing into a place. What lay there takes the thing's old place, if it had one. */
export function placeInSlot<Thing>(slots: Slots<Thing>, index: number, thing: Thing): Slots<Thing> {
  const before = slots.indexOf(thing)
  if (before === index) return slots
  return slots.map((held, at) => (at === index ? thing : at === before ? slots[index] : held))
}

export function clearSlot<Thing>(slots: Slots<Thing>, index: number): Slots<Thing> {
  if (slots[index] === undefined) return slots
  return slots.map((held, at) => (at === index ? undefined : held))
}

export function isFull<Thing>(slots: Slots<Thing>): slots is readonly Thing[] {
  return slots.every((held) => held !== undefined)
}

/** Where the next thing goes: the first open place after this one, else the first of all. */
export function nextOpenPlace(slots: Slots<unknown>, from: number): number {
  const after = slots.indexOf(undefined, from + 1)
  const place = after < 0 ? slots.indexOf(undefined) : after
  return place < 0 ? from : place
}
