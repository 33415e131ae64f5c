import { activityItemCount, type InboxEntry, stepFromActivity } from '@tuvo/lessons'
import { Button } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { guestStepHash, sentGameHash } from '../../address'
import { useLiveStudent } from '../../classroom/liveStudent'
import { useUiLanguage } from '../../i18n'
import { IkonOynat } from '../ikon'
import { PieceViewer } from './PieceViewer'

const games = {
  dictation_set: { game: 'dikte', textKey: 'live.runner.startDictation' },
  home_game: { game: 'oyun', textKey: 'live.runner.startHome' },
} as const

interface ActivityRunnerProps {
  entry: InboxEntry
  isNext: boolean
}

/**
 * What the child does with an activity. A piece is shown here; steps and games have their own
 * screens.
 */
export function ActivityRunner({ entry: { activity, closed }, isNext }: ActivityRunnerProps) {
  const { t } = useTranslation()
  const language = useUiLanguage()
  const { open, requestRun } = useLiveStudent()
  const { kind, payload } = activity
  const step = stepFromActivity(activity)
  if (step.kind === 'example')
    return (
      <PieceViewer
        file={step.file}
        title={kind === 'piece' ? payload.title : undefined}
        isPrimary={isNext}
      />
    )

  const button = { isPrimary: isNext, size: 'large', disabled: closed } as const
  const start = (hash: string) => {
    open(activity.id)
    window.location.hash = hash
  }
  if (step.kind === 'task') {
    if (kind !== 'lesson_pack') return null
    const { week, stepIndex, title } = payload
    return (
      <div className="lesson-step">
        <p className="g-bubble">{(step.text ?? title)[language]}</p>
        <Button {...button} onClick={() => start(guestStepHash(week, stepIndex, 'ders'))}>
          <IkonOynat />
          {t('yol.start')}
        </Button>
      </div>
    )
  }

  const { game, textKey } = games[step.kind]
  return (
    <div className="lesson-start">
      <Button
        {...button}
        onClick={() => {
          requestRun(activity.id)
          start(sentGameHash(game))
        }}
      >
        <IkonOynat />
        {t(textKey)}
      </Button>
      <span>{t('live.runner.columns', { count: activityItemCount(activity) })}</span>
    </div>
  )
}
