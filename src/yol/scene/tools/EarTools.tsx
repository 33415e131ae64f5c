import { isDictationCheck } from '@tuvo/lessons'
import { buttonClass, joinClasses } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { lessonReturnQuery } from '../../route'
import { EmbeddedDictation } from '../embedded/EmbeddedDictation'
import { EmbeddedHomeGame } from '../embedded/EmbeddedHomeGame'
import { StepDoneButton } from '../StepDoneButton'
import type { Scene } from '../useStepScene'
import { StepSign } from './StepSign'

export function DictationTool({ scene }: { scene: Scene }) {
  const { task, block, help, isDone, ctl } = scene
  const isCounted = task?.check !== undefined && isDictationCheck(task.check)
  return (
    <>
      {/* Its buttons play tunes, and it knows of no narration */}
      <div
        ref={block}
        className="step-embedded"
        data-help={help || undefined}
        onClickCapture={ctl.silenceReader}
      >
        <EmbeddedDictation />
      </div>
      {!isCounted && <StepDoneButton isDone={isDone} ctl={ctl} />}
    </>
  )
}

export function HomeGameTool({ scene }: { scene: Scene }) {
  const { t } = useTranslation()
  const { step, block, help } = scene
  if (step.kind !== 'home_game') return null
  return (
    <>
      <p className="rv-yol-note">{t('yol.homeGame', { rounds: step.rounds })}</p>
      <div ref={block} className="step-embedded" data-help={help || undefined}>
        <EmbeddedHomeGame />
      </div>
    </>
  )
}

/** A dictation set is played on the dictation screen, which leads back here. */
export function DictationSetTool({ scene }: { scene: Scene }) {
  const { t } = useTranslation()
  const { week, index, help, isDone, ctl } = scene
  return (
    <>
      <StepSign scene={scene} />
      <a
        className={joinClasses(
          buttonClass({ isPrimary: true, size: 'large' }),
          help >= 1 && 'rv-yol-glow',
        )}
        href={`#dikte${lessonReturnQuery(week, index)}`}
        onClick={ctl.done}
      >
        {t('yol.openDictation')}
      </a>
      <StepDoneButton isDone={isDone} ctl={ctl} />
    </>
  )
}
