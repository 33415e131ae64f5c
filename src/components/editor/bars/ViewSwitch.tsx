import { EDITOR_VIEWS, staffAvailability } from '@tuvo/notation'
import { ChoiceGroup } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { useEditorStore } from '../../../store/editor'

export function ViewSwitch() {
  const { t } = useTranslation()
  const view = useEditorStore((state) => state.view)
  const level = useEditorStore(({ piece }) => piece.level)
  const pitchSystem = useEditorStore(({ piece }) => piece.pitchSystem)
  const hasStaff = staffAvailability(level, pitchSystem).available
  return (
    <ChoiceGroup
      className="view-switch"
      label={t('editor.view.label')}
      size="small"
      layout="close"
      choices={EDITOR_VIEWS.filter((value) => hasStaff || value !== 'staff').map((value) => ({
        value,
        label: t(`editor.view.${value}`),
      }))}
      value={view}
      onChoose={useEditorStore.getState().setView}
    />
  )
}
