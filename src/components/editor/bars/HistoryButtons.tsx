import { Button } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { QUICKLY_REPEATED } from '../../../platform'
import { useEditorStore } from '../../../store/editor'
import { IkonGeriAl, IkonIleriAl } from '../../ikon'

export function HistoryButtons() {
  const { t } = useTranslation()
  const canUndo = useEditorStore((state) => state.canUndo)
  const canRedo = useEditorStore((state) => state.canRedo)
  const { undo, redo } = useEditorStore.getState()
  return (
    <>
      <Button
        size="small"
        className="control-history"
        {...QUICKLY_REPEATED}
        aria-label={t('editor.controls.undo')}
        title="Ctrl+Z"
        disabled={!canUndo}
        onClick={undo}
      >
        <IkonGeriAl /> <span>{t('editor.controls.undo')}</span>
      </Button>
      <Button
        size="small"
        className="control-history"
        {...QUICKLY_REPEATED}
        aria-label={t('editor.controls.redo')}
        title="Ctrl+Y"
        disabled={!canRedo}
        onClick={redo}
      >
        <IkonIleriAl /> <span>{t('editor.controls.redo')}</span>
      </Button>
    </>
  )
}
