import { useTranslation } from 'react-i18next'
import { cloudClassSource, localClassSource } from '../../classroom/classes'
import { cloudClient, useCloudSync } from '../../cloud'
import { EndedNote } from '../account/EndedNote'
import { PageNav } from '../shell/PageNav'
import { Dashboard } from './Dashboard'
import './teacher.css'

function SignInFirst() {
  const { t } = useTranslation()
  return (
    <main className="rv-page" data-testid="teacher-page">
      <PageNav title={t('teacher.title')} />
      <EndedNote />
      <p className="rv-notice" role="status">
        <a className="desk-link" href="#giris">
          {t('teacher.mode.signIn')}
        </a>
      </p>
    </main>
  )
}

/** The teacher's desk. Without a server everybody may use it, with classes of this device. */
export default function TeacherPage() {
  const isReady = useCloudSync((state) => state.ready)
  const session = useCloudSync((state) => state.session)
  if (!cloudClient.enabled) return <Dashboard source={localClassSource} />
  if (!isReady) return <main className="rv-page" data-testid="teacher-page" />
  if (session?.role !== 'teacher') return <SignInFirst />
  return <Dashboard key={session.userId} source={cloudClassSource} />
}
