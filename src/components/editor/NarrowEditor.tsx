import { Button, joinClasses } from '@tuvo/ui'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonAraclar } from '../ikon'
import { CodeField, PieceLinks, SaveButton, TitleField } from '../library/PieceBar'
import { PlayLoop, TuneButtons } from './bars/ControlBar'
import { HistoryButtons } from './bars/HistoryButtons'
import { LevelBar } from './bars/LevelBar'
import { CycleField, ScaleField, TempoField, VolumeField } from './bars/PieceFields'
import { AddSection, DeleteSection, PlayOrder, PlayPiece, SectionTabs } from './bars/SectionBar'
import { Switches } from './bars/Switches'
import { ViewSwitch } from './bars/ViewSwitch'
import { EditorBoard, PadsBelow } from './EditorBoard'
import { EditorMascot, EditorOptions, MenuLink } from './EditorHeader'
import type { EditorSound } from './sound/editorSound'

/** What is needed now and then. */
function ToolsSide() {
  const { t } = useTranslation()
  return (
    <div className="editor-tools" id="editor-tools">
      <div className="tools-fields">
        <ScaleField />
        <CycleField />
        <TempoField />
        <VolumeField />
        <TuneButtons />
      </div>
      <Switches />
      <section className="tools-row" aria-label={t('editor.sections.barLabel')}>
        <DeleteSection />
        <PlayOrder />
      </section>
      <LevelBar />
      <section className="tools-row" aria-label={t('library.bar.label')}>
        <CodeField />
        <PieceLinks />
      </section>
      <div className="tools-row">
        <EditorOptions />
      </div>
    </div>
  )
}

/**
 * For a screen held in the hand: the board, under it play and undo in the reach of the thumbs, then
 * a tray with two sides, pads or tools.
 */
export function NarrowEditor({ sound }: { sound: EditorSound }) {
  const { t } = useTranslation()
  const [hasTools, setHasTools] = useState(false)
  return (
    <div className={joinClasses('editor-narrow', hasTools && 'has-tools')}>
      <header className="editor-top">
        <EditorMascot />
        <TitleField />
        <SaveButton />
        <MenuLink />
      </header>
      <div className="editor-tabs">
        <SectionTabs>
          <AddSection isSign />
        </SectionTabs>
        <ViewSwitch />
      </div>
      <EditorBoard sound={sound} />
      <div className="editor-dock" role="toolbar" aria-label={t('editor.controls.barLabel')}>
        <PlayLoop onToggle={() => sound.toggle('loop')} />
        <PlayPiece onToggle={() => sound.toggle('sequence')} />
        <HistoryButtons />
        <Button
          isIcon
          aria-label={t('editor.controls.barLabel')}
          aria-expanded={hasTools}
          aria-pressed={hasTools}
          onClick={() => setHasTools(!hasTools)}
        >
          <IkonAraclar />
        </Button>
      </div>
      {hasTools ? <ToolsSide /> : <PadsBelow sound={sound} />}
    </div>
  )
}
