import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { cloudClient, useCloudSync } from '../../cloud'

const homes = { teacher: '#ogretmen', parent: '#veli', student: '#giris' }

async function openTuvoPage(): Promise<void> {
  const { startTuvoSignIn } = await import('../../cloud/tuvo')
  await startTuvoSignIn()
}

/** Leads adults to their screen, or to the sign-in page of Tuvo accounts. */
export function AdultEntry() {
  const { t } = useTranslation()
  const session = useCloudSync((state) => state.session)
  const isKnown = useCloudSync((state) => state.ready)
  const home = homes[session?.role ?? 'student']
  const [isLeaving, setIsLeaving] = useState(false)

  // The browser's back button may show the page just as it was left. The same event also ends the
  // first load, when a touch may already wait.
  useEffect(() => {
    const comeBack = ({ persisted }: PageTransitionEvent) => {
      if (persisted) setIsLeaving(false)
    }
    window.addEventListener('pageshow', comeBack)
    return () => window.removeEventListener('pageshow', comeBack)
  }, [])

  // Right after the start nobody knows yet who is signed in: a touch waits until then.
  useEffect(() => {
    if (!isLeaving || !isKnown) return
    if (session) window.location.hash = home
    else openTuvoPage().catch(() => setIsLeaving(false))
  }, [isLeaving, isKnown, session, home])

  const look = { className: 'welcome-adult', 'data-testid': 'welcome-adult' }
  if (cloudClient.enabled && !session)
    return (
      <button type="button" {...look} disabled={isLeaving} onClick={() => setIsLeaving(true)}>
        {t('welcome.adult')}
      </button>
    )
  return (
    <a {...look} href={home}>
      {t('welcome.adult')}
    </a>
  )
}
