import { useTranslation } from 'react-i18next'
import { PieceViewer } from '../../../components/live/PieceViewer'
import type { Scene } from '../useStepScene'
import { HelpZone } from './HelpZone'

/** A piece to look at and to hear. */
export function ExampleTool({ scene }: { scene: Scene }) {
  const { t } = useTranslation()
  const { step, help, ctl } = scene
  if (step.kind !== 'example') return null
  const title = step.file.meta.title || t('yol.example')
  const isHeardToEnd = step.until === 'end'
  return (
    <HelpZone help={help}>
      <PieceViewer
        file={step.file}
        title={title}
        showBadge={false}
        onPlay={isHeardToEnd ? undefined : ctl.done}
        onEnd={isHeardToEnd ? ctl.done : undefined}
      />
    </HelpZone>
  )
}
