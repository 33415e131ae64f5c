import { localDateKey } from '@tuvo/lessons'
import { Button, ButtonLink, joinClasses, Stone } from '@tuvo/ui'
import { Stand } from '@tuvo/ui/drawing/zunu'
import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { homeworkHash } from '../../address'
import { cloudClient, type HomeworkRow, useCloudSync } from '../../cloud'
import { homeworkNotices, isHomeworkOpen, orderHomework } from '../../cloud/homeworkList'
import { useHomeworkInbox } from '../../cloud/inbox'
import { IkonOnay, IkonOynat } from '../../components/ikon'
import { PageNav } from '../../components/shell/PageNav'
import { useAskAgain } from '../../components/shell/useAskAgain'
import { useWeekTitles } from '../../components/shell/useWeekTitles'
import { Zunu3D } from '../../components/shell/Zunu3D'
import { dayText, useUiLanguage } from '../../i18n'
import { weekColorDegree } from '../map/geometry'
import './homework.css'

/** What Zunu tells: homework that is new, or must be done soon. */
function News() {
  const { t } = useTranslation()
  const { rows, seenAt, markSeen } = useHomeworkInbox()
  const notices = homeworkNotices(rows, seenAt, localDateKey(new Date()))
  return (
    <section className="homework-news" aria-labelledby="homework-news">
      <Stand>
        <Zunu3D size={96} mood={notices.length > 0 ? 'talking' : 'happy'} />
      </Stand>
      <div className="g-bubble">
        <h2 id="homework-news">{t('odev.student.news')}</h2>
        {notices.length === 0 ? (
          <p>{t('odev.student.noNews')}</p>
        ) : (
          <>
            <ul>
              {notices.map(({ id, kind, week }) => (
                <li key={id} data-kind={kind}>
                  {t(kind === 'new' ? 'odev.student.newHw' : 'odev.student.dueSoon', { n: week })}
                </li>
              ))}
            </ul>
            <Button size="small" onClick={markSeen}>
              {t('odev.student.gotIt')}
            </Button>
          </>
        )}
      </div>
    </section>
  )
}

interface HomeworkCardProps {
  row: HomeworkRow
  title: string | undefined
  /** The one to do first. */
  isNext: boolean
}

function HomeworkCard({ row, title, isNext }: HomeworkCardProps) {
  const { t, i18n } = useTranslation()
  const { week, note, dueOn } = row
  const isOpen = isHomeworkOpen(row)
  const name = t('odev.student.weekN', { n: week })
  return (
    <li className={joinClasses('g-card homework-card', isOpen ? 'is-open' : 'is-done')}>
      <Stone degree={weekColorDegree(week)} state={isOpen ? undefined : 'dimmed'} aria-hidden>
        {week}
      </Stone>
      <div>
        <h2>{name}</h2>
        <p>{title ?? name}</p>
        {note && <p className="homework-note">{note}</p>}
        {dueOn && (
          <p className="g-hint">{t('odev.student.due', { date: dayText(dueOn, i18n.language) })}</p>
        )}
      </div>
      {isOpen ? (
        <ButtonLink isPrimary={isNext} href={homeworkHash(week)}>
          <IkonOynat />
          {t('odev.student.open')}
        </ButtonLink>
      ) : (
        <strong className="homework-done">
          <IkonOnay />
          {t('odev.student.done')}
        </strong>
      )}
    </li>
  )
}

function Homework() {
  const { t } = useTranslation()
  const language = useUiLanguage()
  const titles = useWeekTitles()
  const { rows, status, load } = useHomeworkInbox()
  const student = useCloudSync(({ session }) => session?.student?.studentId)
  const ordered = orderHomework(rows)

  // biome-ignore lint/correctness/useExhaustiveDependencies: the next child has other homework
  useEffect(() => void load(), [load, student])
  useAskAgain(status === 'error', load)

  return (
    <>
      <News />
      {status === 'error' && (
        <p className="rv-notice rv-notice--retry" role="alert">
          {t('odev.student.failed')}
        </p>
      )}
      {status === 'ready' && rows.length === 0 && (
        <p className="rv-notice">{t('odev.student.empty')}</p>
      )}
      {ordered.length > 0 && (
        <ul className="g-tray homework-list">
          {ordered.map((row, index) => (
            <HomeworkCard
              key={row.id}
              row={row}
              title={titles.get(row.week)?.title[language]}
              isNext={index === 0}
            />
          ))}
        </ul>
      )}
      <ButtonLink isQuiet href="#yol">
        {t('odev.student.back')}
      </ButtonLink>
    </>
  )
}

function SignInFirst() {
  const { t } = useTranslation()
  return (
    <div className="homework-sign-in">
      <Stand>
        <Zunu3D size={150} mood="waving" />
      </Stand>
      <p className="rv-notice">{t('odev.student.needLogin')}</p>
      <ButtonLink isPrimary href="#giris">
        {t('odev.student.login')}
      </ButtonLink>
    </div>
  )
}

/** A student's homework, as paper cards in the toy box. */
export default function HomeworkPage() {
  const { t } = useTranslation()
  const { ready, session } = useCloudSync()
  const isStudent = cloudClient.enabled && session?.role === 'student'
  return (
    <main className="rv-page homework-page" data-testid="homework-page">
      {ready && (
        <>
          <PageNav title={t('odev.student.title')} />
          {isStudent ? <Homework /> : <SignInFirst />}
        </>
      )}
    </main>
  )
}
