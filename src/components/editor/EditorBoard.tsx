import { effectiveStaffMode, staffAvailability } from '@tuvo/notation'
import type { UIEvent } from 'react'
import { useEditorStore } from '../../store/editor'
import { StaffSlot } from '../staff'
import { Grid } from './grid/Grid'
import { LevelNotes } from './LevelNotes'
import { Pad } from './pad/Pad'
import { PadSurface } from './pad/PadSurface'
import type { EditorSound } from './sound/editorSound'

/** The chosen view, or the grid where the level has no staff. */
function useShownView() {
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
function scrollTogether({ currentTarget, target }: UIEvent<HTMLElement>): void {
  const { scrollLeft } = target as HTMLElement
  for (const each of currentTarget.querySelectorAll('.board-scroll, .staff-frame'))
    each.scrollLeft = scrollLeft
}

/** The piece as stones, as stones over notes, as notes, or as pads to play on. */
export function EditorBoard({ sound }: { sound: EditorSound }) {
  const { view, hasGrid } = useShownView()
  return (
    <div className="editor-board" data-view={view} onScrollCapture={scrollTogether}>
      {hasGrid && <Grid onPreviewPitch={sound.preview} />}
      {view === 'staff' && <StaffSlot />}
      {view === 'pad' && <Pad onPadDown={sound.padDown} onPadUp={sound.padUp} />}
      <LevelNotes />
    </div>
  )
}

/** Under the grid the pads lie ready, so that a child sees what it plays. */
export function PadsBelow({ sound }: { sound: EditorSound }) {
  const { view } = useShownView()
  if (view !== 'grid') return null
  return <PadSurface layout="single" onPadDown={sound.padDown} onPadUp={sound.padUp} />
}
