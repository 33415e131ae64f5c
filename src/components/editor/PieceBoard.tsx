import { effectiveStaffMode, staffAvailability } from '@tuvo/notation'
import type { UIEvent } from 'react'
import { useEditorStore } from '../../store/editor'
import { StaffSlot } from '../staff'
import { Grid } from './grid/Grid'

/** The chosen view, or the grid where the level has no staff. */
export function useShownView() {
  const view = useEditorStore((state) => state.view)
  const chosenMode = useEditorStore((state) => state.staffMode)
  const level = useEditorStore(({ piece }) => piece.level)
  const pitchSystem = useEditorStore(({ piece }) => piece.pitchSystem)
  const availability = staffAvailability(level, pitchSystem)
  if (view === 'staff' && !availability.available) return { view: 'grid', hasGrid: true }
  const isEngraved = effectiveStaffMode(availability, chosenMode) === 'engraved'
  return { view, hasGrid: view === 'grid' || (view === 'staff' && !isEngraved) }
}

/** Grid and staff have the same columns: where one is scrolled, the other follows. */
export function scrollTogether({ currentTarget, target }: UIEvent<HTMLElement>): void {
  const boards = [...currentTarget.querySelectorAll('.board-scroll, .staff-frame')]
  const scrolled = boards.find((board) => board === target)
  if (scrolled) for (const board of boards) board.scrollLeft = scrolled.scrollLeft
}

/** The piece as stones, as stones over notes, or as notes. */
export function PieceBoard({ onPreviewPitch }: { onPreviewPitch?: (p: number) => void }) {
  const { view, hasGrid } = useShownView()
  return (
    <>
      {hasGrid && <Grid onPreviewPitch={onPreviewPitch} />}
      {view === 'staff' && <StaffSlot />}
    </>
  )
}
