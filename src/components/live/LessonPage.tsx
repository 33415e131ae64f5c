import { useTranslation } from 'react-i18next'
import { useLiveStudent } from '../../classroom/liveStudent'
import { cloudClient, useCloudSync } from '../../cloud'
import { SignedInCard } from '../account/SignedInCard'
import { PageNav } from '../shell/PageNav'
import { CardSignIn } from './CardSignIn'
import { ClassCodeForm } from './ClassCodeForm'
import { JoinAsStudent } from './JoinAsStudent'
import { LessonInbox } from './LessonInbox'
import './lesson-page.css'

function JoinPanel() {
  const { ready, session } = useCloudSync()
  if (!cloudClient.enabled) return <ClassCodeForm />
  // Waits until the sign-in is known, so that a signed-in child never sees the form for the codes.
  if (!ready) return null
  if (!session) return <CardSignIn />
  if (session.role === 'student' && session.student)
    return <JoinAsStudent student={session.student} />
  return <SignedInCard session={session} />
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
