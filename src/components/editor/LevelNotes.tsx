import { useTranslation } from 'react-i18next'
import { useEditorStore } from '../../store/editor'
import { IkonUyari } from '../ikon'

/**
 * Says what the chosen level leaves out. It stands under the board, so that the board stays in
 * place.
 */
export function LevelNotes() {
  const { t } = useTranslation()
  const hiddenCount = useEditorStore((state) => state.hiddenNoteCount)
  const level = useEditorStore(({ piece }) => piece.level)
  return (
    <div className="level-notes" role="status">
      {hiddenCount > 0 && (
        <p>
          <IkonUyari /> {t('editor.grid.hiddenNotes', { count: hiddenCount })}
        </p>
      )}
      {level === 'kutu' && <p>{t('staff.offInKutu')}</p>}
    </div>
  )
}
