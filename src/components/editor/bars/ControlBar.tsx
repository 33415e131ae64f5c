import { Button } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { useEditorStore } from '../../../store/editor'
import { HistoryButtons } from './HistoryButtons'
import { CycleField, ScaleField, TempoField, VolumeField } from './PieceFields'
import { PlayButton } from './PlayButton'
import { Switches } from './Switches'

/** Plays the current section again and again. */
export function PlayLoop({ onToggle }: { onToggle: () => void }) {
  return (
    <PlayButton
      isPrimary
      mode="loop"
      play="editor.controls.play"
      stop="editor.controls.stop"
      className="control-play"
      onToggle={onToggle}
    />
  )
}

export function TuneButtons() {
  const { t } = useTranslation()
  const { loadExample, clearNotes } = useEditorStore.getState()
  return (
    <>
      <Button size="small" onClick={loadExample}>
        {t('editor.controls.example')}
      </Button>
      <Button size="small" onClick={clearNotes}>
        {t('editor.controls.clear')}
      </Button>
    </>
  )
}

/** All tools in a column beside the board. */
export function ControlBar({ onTogglePlay }: { onTogglePlay: () => void }) {
  const { t } = useTranslation()
  return (
    <div className="control-bar" role="toolbar" aria-label={t('editor.controls.barLabel')}>
      <PlayLoop onToggle={onTogglePlay} />
      <ScaleField />
      <CycleField />
      <TempoField />
      <TuneButtons />
      <HistoryButtons />
      <Switches />
      <VolumeField />
    </div>
  )
}
