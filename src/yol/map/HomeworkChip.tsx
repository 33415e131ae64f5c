/*
 * Shows a student how much homework is open, as a link to the homework list. An effect asks the
 * inbox to load, and each render counts the rows and weighs them against the time they were last
 * seen, so newly loaded rows change the number and the fresh look together.
 */
import { localDateKey } from '@tuvo/lessons'
import { ButtonLink } from '@tuvo/ui'
import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { cloudClient, useCloudSync } from '../../cloud'
import { countOpenHomework, homeworkNotices } from '../../cloud/homeworkList'
import { useHomeworkInbox } from '../../cloud/inbox'
import { IkonOdev } from '../../components/ikon'

/** A student's way to the homework, with how much there is to do. */
export default function HomeworkChip() {
  const { t } = useTranslation()
  const isStudent = useCloudSync(({ session }) => session?.role === 'student')
  const { rows, seenAt, load } = useHomeworkInbox()

  // The teacher may have given some since the tablet was opened, or while it slept.
  useEffect(() => {
    // Effects run even when nothing is drawn, so the role is checked here too.
    if (!isStudent) return
    const look = () => {
      if (document.visibilityState === 'visible') void load()
    }
    // The event tells only of changes; a page already in view needs this first call.
    look()
    document.addEventListener('visibilitychange', look)
    return () => document.removeEventListener('visibilitychange', look)
  }, [isStudent, load])

  // Stands after the hooks, which React must meet in the same order on each render.
  if (!cloudClient.enabled || !isStudent) return null
  const count = countOpenHomework(rows)
  const isFresh = homeworkNotices(rows, seenAt, localDateKey(new Date())).length > 0
  const name = t('odev.student.chip')
  return (
    <ButtonLink
      size="small"
      className={isFresh ? 'map-homework is-fresh' : 'map-homework'}
      href="#odevlerim"
      aria-label={`${name}: ${t('odev.student.count', { count })}`}
      data-open={count}
    >
      <IkonOdev />
      {name}
      <b>{count}</b>
    </ButtonLink>
  )
}
