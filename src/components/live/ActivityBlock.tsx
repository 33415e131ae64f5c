import { activityItemCount, type InboxEntry, type PackStep, stepFromActivity } from '@tuvo/lessons'
import { Button, joinClasses } from '@tuvo/ui'
import type { ComponentType } from 'react'
import { useTranslation } from 'react-i18next'
import { useLiveStudent } from '../../classroom/liveStudent'
import { IkonEv, IkonKonusma, IkonKulak, IkonNota, IkonOnay, type IkonProps } from '../ikon'
import { ActivityRunner } from './ActivityRunner'
import { useActivityLabel } from './useActivityLabel'

const icons: Record<PackStep['kind'], ComponentType<IkonProps>> = {
  dictation_set: IkonKulak,
  home_game: IkonEv,
  example: IkonNota,
  task: IkonKonusma,
}

interface ActivityBlockProps {
  entry: InboxEntry
  isOpen: boolean
  /** What the child should touch first. */
  isNext: boolean
}

/** One thing that the teacher has sent, as a block to press. */
export function ActivityBlock({ entry, isOpen, isNext }: ActivityBlockProps) {
  const { t } = useTranslation()
  const labelOf = useActivityLabel()
  const open = useLiveStudent((state) => state.open)
  const { activity, closed, submitted, isNew } = entry
  const Icon = icons[stepFromActivity(activity).kind]
  return (
    <li className={joinClasses('lesson-block', isNew && 'is-new', closed && 'is-closed')}>
      <div className="lesson-block-head">
        <span className="lesson-block-icon">
          <Icon />
        </span>
        <div>
          {isNew && <small>{t('live.inbox.new')}</small>}
          <strong>{labelOf(activity)}</strong>
        </div>
        {submitted && (
          <span className="g-chip is-done">
            <IkonOnay />
            {t(activityItemCount(activity) > 0 ? 'live.inbox.submitted' : 'odev.student.done')}
          </span>
        )}
        {closed && <span className="g-chip">{t('live.inbox.closed')}</span>}
        {!isOpen && (
          <Button isPrimary={isNext} onClick={() => open(activity.id)}>
            {t('live.inbox.open')}
          </Button>
        )}
      </div>
      {isOpen && <ActivityRunner entry={entry} isNext={isNext} />}
    </li>
  )
}
