import type { PackStep } from '@tuvo/lessons'
import { Button } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import type { StepAudio } from '../../audio'
import { IkonDur, IkonOgretmen, IkonOynat } from '../../components/ikon'
import { useUiLanguage } from '../../i18n'
import { floatingMenu } from '../../platform'
import { stepKindOf } from '../kit/steps'
import { SahneIkon } from '../scene/SahneIkon'

function ListenButton({ narration }: { narration: StepAudio }) {
  const { t } = useTranslation()
  const { status } = narration
  if (status === 'none' || status === 'missing') return null
  return (
    <Button
      size="small"
      className="step-listen"
      disabled={status === 'checking'}
      aria-label={t('yol.listenLabel')}
      aria-pressed={narration.playing}
      otherWords={t(narration.playing ? 'yol.listen' : 'yol.stop')}
      onClick={narration.toggle}
    >
      {narration.playing ? <IkonDur /> : <IkonOynat />}
      <span>{t(narration.playing ? 'yol.stop' : 'yol.listen')}</span>
    </Button>
  )
}

interface StepCardProps {
  step: PackStep
  narration: StepAudio
}

/** What belongs to the step but isn't played: its narration, and its whole text for adults. */
export function StepCard({ step, narration }: StepCardProps) {
  const { t } = useTranslation()
  const language = useUiLanguage()
  if (step.kind !== 'task') return <ListenButton narration={narration} />
  return (
    <section className="step-card" aria-label={t('yol.stepsLabel')}>
      {step.sections?.map((section) => (
        <span key={section} className="g-chip">
          {section}
        </span>
      ))}
      <ListenButton narration={narration} />
      <details className="step-note" {...floatingMenu}>
        <summary aria-label={t('yol.teacherNote')}>
          <IkonOgretmen />
        </summary>
        <div className="g-card">
          <h2>
            <SahneIkon icon={step.icon} kind={stepKindOf(step)} /> {t('yol.teacherNote')}
          </h2>
          <p>{step.text[language]}</p>
        </div>
      </details>
    </section>
  )
}
