import { LevelNotes } from './LevelNotes'
import { PieceBoard, scrollTogether, useShownView } from './PieceBoard'
import { Pad } from './pad/Pad'
import { PadSurface } from './pad/PadSurface'
import type { EditorSound } from './sound/editorSound'

/** The piece in the chosen view, or the pads to play on. */
export function EditorBoard({ sound }: { sound: EditorSound }) {
  const { view } = useShownView()
  return (
    <div className="editor-board" data-view={view} onScrollCapture={scrollTogether}>
      <PieceBoard onPreviewPitch={sound.preview} />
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
