import { useState } from 'react'
import { clearSlot, placeInSlot, type Slots } from './slots'
import { useDrag } from './useDrag'

interface LaidPiecesOptions {
  slots: Slots<number>
  disabled: boolean
  onTouch?: (piece: number) => void
  onChange: (slots: Slots<number>) => void
}

/**
 * Pieces that a child lays from a tray into places: by dragging, or by tapping the piece and then
 * its place. The game marks each place with "data-slot" and the tray with "data-tray".
 */
export function useLaidPieces({ slots, disabled, onTouch, onChange }: LaidPiecesOptions) {
  const [selected, setSelected] = useState<number>()

  const change = (next: Slots<number>) => {
    setSelected(undefined)
    if (next !== slots) onChange(next)
  }
  const lay = (piece: number, place: number) => change(placeInSlot(slots, place, piece))
  const takeBack = (piece: number) => change(clearSlot(slots, slots.indexOf(piece)))

  const drag = useDrag<number>({
    disabled,
    onTouch,
    onTap(piece) {
      const place = slots.indexOf(piece)
      if (selected === piece) setSelected(undefined)
      else if (selected !== undefined && place >= 0) lay(selected, place)
      else setSelected(piece)
    },
    onDrop(piece, on) {
      const place = on?.closest<HTMLElement>('[data-slot]')?.dataset.slot
      if (place !== undefined) lay(piece, Number(place))
      else if (on?.closest('[data-tray]')) takeBack(piece)
    },
  })
  return { selected, lay, takeBack, drag }
}
