import { activityItemCount, type InboxEntry, stepFromActivity } from '@tuvo/lessons'
import { Button } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { useUiLanguage } from '../../i18n'
import { useLiveStudent } from '../../store/liveStudent'
import { IkonOynat } from '../ikon'
import { PieceViewer } from './PieceViewer'

const games = {
  dictation_set: { hash: '#dikte', textKey: 'live.runner.startDictation' },
  home_game: { hash: '#oyun', textKey: 'live.runner.startHome' },
} as const

interface ActivityRunnerProps {
  entry: InboxEntry
  isNext: boolean
}

/** A task and a piece are shown here; a game has its own screen. */
export function ActivityRunner({ entry: { activity, closed }, isNext }: ActivityRunnerProps) {
  const { t } = useTranslation()
  const language = useUiLanguage()
  const requestRun = useLiveStudent((state) => state.requestRun)
  const step = stepFromActivity(activity)
  if (step.kind === 'task') return <p className="g-bubble lesson-task">{step.text[language]}</p>
  if (step.kind === 'example')
    return (
      <PieceViewer
        file={step.file}
        title={activity.kind === 'piece' ? activity.payload.title : undefined}
        isPrimary={isNext}
      />
    )

  const { hash, textKey } = games[step.kind]
  return (
    <div className="lesson-start">
      <Button
        isPrimary={isNext}
        size="large"
        disabled={closed}
        onClick={() => {
          requestRun(activity.id)
          window.location.hash = hash
        }}
      >
        <IkonOynat />
        {t(textKey)}
      </Button>
      <span>{t('live.runner.columns', { count: activityItemCount(activity) })}</span>
    </div>
  )
}
