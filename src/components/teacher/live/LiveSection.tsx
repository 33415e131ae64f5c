import { activityItemCount, latestFirst } from '@tuvo/lessons'
import { Button } from '@tuvo/ui'
import { useCallback, useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { ClassSource, TaughtClass, TaughtStudent } from '../../../classroom/classes'
import { useLiveTeacher } from '../../../classroom/liveTeacher'
import { useActivityLabel } from '../../live/useActivityLabel'
import { useAskAgain } from '../../shell/useAskAgain'
import { useLatestAnswer } from '../../shell/useLatestAnswer'
import { ClassSelect, useSelectedClass } from '../ClassSelect'
import { isEarlier } from './isEarlier'
import { LessonFailure, LessonSwitch } from './LessonSwitch'
import { LiveSendBar } from './LiveSendBar'
import { ResultTable } from './ResultTable'
import { Roster } from './Roster'
import './live.css'

interface LiveSectionProps {
  source: ClassSource
  classes: readonly TaughtClass[]
}

const nobody: string[] = []

/** The codes of a class. If they can't be loaded, the list stays as it was. */
function useRoster(source: ClassSource, classId: string | undefined): string[] {
  const [roster, setRoster] = useState(nobody)
  const [hasFailed, setHasFailed] = useState(false)
  const latest = useLatestAnswer()
  const load = useCallback(async () => {
    if (!classId) return
    const take = (students: TaughtStudent[]) => {
      setRoster(students.map(({ studentCode }) => studentCode))
      setHasFailed(false)
    }
    await latest(source.listStudents(classId), take).catch(() => setHasFailed(true))
  }, [source, classId, latest])
  useEffect(() => {
    void load()
  }, [load])
  useAskAgain(hasFailed, load)
  return roster
}

function Activities({ roster }: { roster: readonly string[] }) {
  const { t, i18n } = useTranslation()
  const labelOf = useActivityLabel()
  const close = useLiveTeacher((state) => state.close)
  // Activities of earlier days are only shown if they have answers.
  const activities = latestFirst(useLiveTeacher((state) => state.activities)).filter(
    (tracked) => tracked.results.size > 0 || !isEarlier(tracked),
  )
  const ofToday = activities.filter((tracked) => !isEarlier(tracked))
  const newest = ofToday.find(({ activity }) => activityItemCount(activity) > 0)
  return (
    <ol className="live-activities">
      {ofToday.length === 0 && <li className="g-hint">{t('teacher.live.noActivities')}</li>}
      {activities.map((tracked) => {
        const { activity, closed } = tracked
        const sentAt = new Date(activity.sentAt)
        return (
          <li key={activity.id}>
            <header>
              <h2>{labelOf(activity)}</h2>
              {isEarlier(tracked) && (
                <time className="g-hint" dateTime={sentAt.toISOString()}>
                  {sentAt.toLocaleDateString(i18n.language)}
                </time>
              )}
              <span className="g-chip">{t(`teacher.live.${closed ? 'closed' : 'open'}`)}</span>
              {!closed && (
                <Button size="small" onClick={() => close(activity.id)}>
                  {t('teacher.live.close')}
                </Button>
              )}
            </header>
            <ResultTable
              tracked={tracked}
              name={labelOf(activity)}
              roster={roster}
              isNewest={tracked === newest}
            />
          </li>
        )
      })}
    </ol>
  )
}

/** Where a teacher holds a lesson: who is there, what she sends, and what comes back. */
export function LiveSection({ source, classes }: LiveSectionProps) {
  const { t } = useTranslation()
  const { transport, classRef } = useLiveTeacher()
  const selected = useSelectedClass(classes)
  const shown = classRef ? (classes.find(({ id }) => id === classRef.id) ?? null) : selected
  const roster = useRoster(source, shown?.id)

  return (
    <section className="desk-section" aria-label={t('teacher.tabs.live')}>
      <div className="desk-line">
        <ClassSelect
          label={t('teacher.live.pickClass')}
          none={t('teacher.live.noClassPicked')}
          classes={classes}
          nameOf={({ name, joinCode }) => `${name} · ${joinCode}`}
          value={classRef?.id}
          disabled={transport !== null}
        />
        <LessonSwitch source={source} taught={shown} />
        <span className="live-state" role="status">
          {transport ? t('teacher.live.on', { code: classRef?.joinCode }) : t('teacher.live.off')}
        </span>
      </div>
      <LessonFailure />
      {transport?.kind === 'local' && <p className="g-hint">{t('teacher.live.localNote')}</p>}
      <div className="live-columns">
        {transport && (
          <div>
            <LiveSendBar />
            <Activities roster={roster} />
          </div>
        )}
        {shown && <Roster roster={roster} />}
      </div>
    </section>
  )
}
