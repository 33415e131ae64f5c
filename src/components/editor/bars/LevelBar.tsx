import { MAIN_LEVELS } from '@tuvo/theory'
import { Button } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { useEditorStore } from '../../../store/editor'

export function LevelBar() {
  const { t } = useTranslation()
  const level = useEditorStore(({ piece }) => piece.level)
  const { setLevel } = useEditorStore.getState()
  return (
    <nav className="level-bar g-choices g-choices--close" aria-label={t('editor.levelBarLabel')}>
      {MAIN_LEVELS.map((id) => (
        <Button key={id} size="small" aria-pressed={id === level} onClick={() => setLevel(id)}>
          <span>
            <small>{t(`editor.levels.${id}.kademe`)}</small>
            {t(`editor.levels.${id}.name`)}
          </span>
        </Button>
      ))}
    </nav>
  )
}
