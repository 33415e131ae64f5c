import { PieceBar } from '../library/PieceBar'
import { ControlBar } from './bars/ControlBar'
import { LevelBar } from './bars/LevelBar'
import { SectionBar } from './bars/SectionBar'
import { ViewSwitch } from './bars/ViewSwitch'
import { EditorBoard, PadsBelow } from './EditorBoard'
import { EditorHeader } from './EditorHeader'
import type { EditorSound } from './sound/editorSound'

/** Everything in sight: the tools beside the board, the pads below it. */
export function WideEditor({ sound }: { sound: EditorSound }) {
  return (
    <>
      <EditorHeader />
      <div className="editor-bars">
        <PieceBar />
        <LevelBar />
      </div>
      <div className="editor-wide">
        <ControlBar onTogglePlay={() => sound.toggle('loop')} />
        <div className="editor-work">
          <div className="editor-bars">
            <SectionBar onToggleSequencePlay={() => sound.toggle('sequence')} />
            <ViewSwitch />
          </div>
          <EditorBoard sound={sound} />
          <PadsBelow sound={sound} />
        </div>
      </div>
    </>
  )
}
