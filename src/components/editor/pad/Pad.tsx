import { PAD_LAYOUTS } from '@tuvo/theory'
import { ChoiceGroup } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { useEditorStore } from '../../../store/editor'
import { PadSurface, type PadSurfaceProps } from './PadSurface'

/** The playing surface in the layout of the child's choice. */
export function Pad(reports: Omit<PadSurfaceProps, 'layout'>) {
  const { t } = useTranslation()
  const layout = useEditorStore((state) => state.padLayout)
  return (
    <section className="pad" aria-label={t('editor.pad.title')}>
      <ChoiceGroup
        label={t('editor.pad.layout')}
        size="small"
        layout="close"
        choices={PAD_LAYOUTS.map((value) => ({ value, label: t(`editor.pad.layouts.${value}`) }))}
        value={layout}
        onChoose={useEditorStore.getState().setPadLayout}
      />
      <PadSurface layout={layout} {...reports} />
    </section>
  )
}
