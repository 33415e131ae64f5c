import { useTranslation } from 'react-i18next'
import { cloudClient, useCloudSync } from '../../cloud'
import { useLiveStudent } from '../../store/liveStudent'
import { PageNav } from '../shell/PageNav'
import { Zunu3D } from '../shell/Zunu3D'
import { ClassCodeForm } from './ClassCodeForm'
import { JoinAsStudent, SignInLink } from './JoinAsStudent'
import { LessonInbox } from './LessonInbox'
import './lesson-page.css'

function JoinPanel() {
  const isReady = useCloudSync((state) => state.ready)
  const student = useCloudSync(
    ({ session }) => (session?.role === 'student' && session.student) || null,
  )
  // Who is signed in already needs no codes, not even for a moment.
  if (cloudClient.enabled && !isReady) return null
  if (cloudClient.enabled && student) return <JoinAsStudent student={student} />
  return (
    <>
      {cloudClient.enabled && (
        <div className="lesson-welcome">
          <Zunu3D size={120} mood="waving" />
          <SignInLink />
        </div>
      )}
      <ClassCodeForm isPrimary={!cloudClient.enabled} />
    </>
  )
}

/** Where a child takes part in the teacher's lesson. */
export default function LessonPage() {
  const { t } = useTranslation()
  const isIn = useLiveStudent((state) => state.transport !== null)
  return (
    <main className="rv-page live-lesson" data-testid="lesson-page">
      <PageNav title={t('live.title')} sub={t('live.sub')} />
      {isIn ? <LessonInbox /> : <JoinPanel />}
    </main>
  )
}
