import type { PitchRow } from '@tuvo/theory'
import { type RefObject, useLayoutEffect } from 'react'
import { shownMelody } from './useGridPointer'

/** The middle of the written stones, or the home row where there are none. */
function middleRow(rows: readonly PitchRow[]): number {
  const pitches = shownMelody().map(({ p }) => p)
  const written = rows.flatMap(({ p }, index) => (pitches.includes(p) ? [index] : []))
  return written.length > 0
    ? (written[0] + written[written.length - 1]) / 2
    : rows.findIndex(({ degree, octave }) => degree === 1 && octave === 0)
}

/** Where not all rows fit, the board opens at its stones. */
export function useStonesInSight(cells: RefObject<HTMLElement | null>, rows: readonly PitchRow[]) {
  useLayoutEffect(() => {
    const scroller = cells.current?.closest('.board-scroll')
    if (!cells.current || !scroller) return
    const { top, height } = cells.current.getBoundingClientRect()
    const middle = top + ((middleRow(rows) + 0.5) / rows.length) * height
    const seen = scroller.getBoundingClientRect()
    scroller.scrollTop += middle - (seen.top + seen.height / 2)
  }, [cells, rows])
}
