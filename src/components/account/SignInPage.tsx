import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { type CloudSession, cloudClient, useCloudSync } from '../../cloud'
import { focusScreen } from '../../platform'
import { HeadToy } from '../shell/HeadToy'
import { PageNav } from '../shell/PageNav'
import { ClaimPanel } from './ClaimPanel'
import { EndedNote } from './EndedNote'
import { SignedInCard } from './SignedInCard'
import { SignedOutForms } from './SignedOutForms'
import { SyncPanel } from './SyncPanel'
import { TeacherPanel } from './TeacherPanel'
import './account.css'

function SignedIn({ session }: { session: CloudSession }) {
  const { role } = session
  const isForParents = role === 'parent' || role === null
  return (
    <div className="account" translate={isForParents ? undefined : 'no'}>
      <SignedInCard session={session} />
      {role === null && <ClaimPanel />}
      {role === 'teacher' && <TeacherPanel />}
      {(role === 'student' || role === 'teacher') && <SyncPanel />}
    </div>
  )
}

function Account() {
  const { t } = useTranslation()
  const { ready, session } = useCloudSync()
  const isSignedIn = session !== null
  // The button that had the focus has gone with its form.
  useEffect(() => {
    if (ready && isSignedIn !== undefined) focusScreen()
  }, [ready, isSignedIn])

  if (!cloudClient.enabled) return <p className="rv-notice">{t('cloud.disabled')}</p>
  if (!ready) return null
  if (session) return <SignedIn session={session} />
  return (
    <>
      <EndedNote />
      <SignedOutForms />
    </>
  )
}

/** Joins a class, or signs an adult in. Nobody has to. */
export default function SignInPage() {
  const { t } = useTranslation()
  return (
    <main className="rv-page account" data-testid="account-page">
      <PageNav title={t('cloud.title')} sub={t('cloud.sub')} right={<HeadToy card="account" />} />
      <Account />
    </main>
  )
}
