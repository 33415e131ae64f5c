import type { PitchRow } from '@tuvo/theory'
import { type RefObject, useLayoutEffect } from 'react'
import { shownMelody } from './useGridPointer'

/** The middle of the written stones, or the home row where there are none. */
function middleRow(rows: readonly PitchRow[], rowsInSight: number): number {
  const pitches = shownMelody().map(({ p }) => p)
  const written = rows.flatMap(({ p }, index) => (pitches.includes(p) ? [index] : []))
  if (written.length === 0)
    return rows.findIndex(({ degree, octave }) => degree === 1 && octave === 0)
  const highest = written[0]
  const lowest = written[written.length - 1]
  // If the stones lie too far apart, none may be in sight between them.
  return lowest - highest < rowsInSight
    ? (highest + lowest) / 2
    : written[Math.floor(written.length / 2)]
}

/** Scrolls a board that doesn't fit to its stones when it opens. */
export function useStonesInSight(cells: RefObject<HTMLElement | null>, rows: readonly PitchRow[]) {
  useLayoutEffect(() => {
    const scroller = cells.current?.closest('.board-scroll')
    if (!cells.current || !scroller) return
    const { top, height } = cells.current.getBoundingClientRect()
    const seen = scroller.getBoundingClientRect()
    const rowHeight = height / rows.length
    const middle = top + (middleRow(rows, seen.height / rowHeight) + 0.5) * rowHeight
    scroller.scrollTop += middle - (seen.top + seen.height / 2)
  }, [cells, rows])
}
