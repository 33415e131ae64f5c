import { useScreenSize } from '../../platform'
import { LessonReturnChip } from '../shell/LessonReturnChip'
import { NarrowEditor } from './NarrowEditor'
import { useEditorSound } from './sound/useEditorSound'
import { useHistoryKeys } from './useHistoryKeys'
import { WideEditor } from './WideEditor'
import './editor.css'
import './bars/bars.css'
import './pad/pad.css'
import './wide.css'
import './narrow.css'

/** Where a child composes. */
export default function EditorPage() {
  const sound = useEditorSound()
  useHistoryKeys()
  const isWide = useScreenSize('spread')
  const Layout = isWide ? WideEditor : NarrowEditor
  return (
    <main className="rv-editor editor">
      <LessonReturnChip />
      <Layout sound={sound} />
    </main>
  )
}
