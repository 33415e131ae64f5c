import { useTranslation } from 'react-i18next'
import { PieceViewer } from '../../../components/live/PieceViewer'
import '../../compose/low-board.css'
import { SilenceNote } from '../../kit/SilenceNote'
import { useHearing } from '../../kit/useHearing'
import type { Scene } from '../useStepScene'
import { HelpZone } from './HelpZone'

/** A piece to look at and to hear. */
export function ExampleTool({ scene }: { scene: Scene }) {
  const { t } = useTranslation()
  const { step, help, ctl, isDone } = scene
  const hearing = useHearing()
  if (step.kind !== 'example') return null
  const title = step.file.meta.title || t('yol.example')
  const isHeardToEnd = step.until === 'end'
  const end = (heard: boolean) => {
    if (hearing.counts(heard) && isHeardToEnd) ctl.done()
  }
  return (
    <HelpZone help={help}>
      <div className="low-board">
        <PieceViewer
          file={step.file}
          title={title}
          showBadge={false}
          isPrimary={!isDone}
          onPlay={isHeardToEnd ? undefined : ctl.done}
          onEnd={end}
        />
      </div>
      <SilenceNote note={hearing.note} />
    </HelpZone>
  )
}
