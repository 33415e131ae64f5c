import { useState } from 'react'
import { emptySlots, nextOpenPlace, type Slots } from './slots'

/** A row that the child fills from a palette: what is picked goes to the cursor, which moves on. */
export function useWrittenRow<Thing>(count: number, written?: readonly Thing[]) {
  const [slots, setSlots] = useState<Slots<Thing>>(() => written ?? emptySlots(count))
  const [cursor, setCursor] = useState(0)
  return {
    slots,
    cursor,
    select: setCursor,
    /** Answers with the row as it is now. */
    write(thing: Thing): Slots<Thing> {
      const next = slots.map((held, place) => (place === cursor ? thing : held))
      setSlots(next)
      setCursor(nextOpenPlace(next, cursor))
      return next
    },
    clear() {
      setSlots(emptySlots(count))
      setCursor(0)
    },
  }
}
