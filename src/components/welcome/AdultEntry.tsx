import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { cloudClient, useCloudSync } from '../../cloud'

const homes = { teacher: '#ogretmen', parent: '#veli', student: '#giris' }

/** Leads adults to their screen, or to the sign-in page of Tuvo accounts. */
export function AdultEntry() {
  const { t } = useTranslation()
  const session = useCloudSync((state) => state.session)
  const [isLeaving, setIsLeaving] = useState(false)

  // The browser's back button shows the page just as it was left.
  useEffect(() => {
    const comeBack = () => setIsLeaving(false)
    window.addEventListener('pageshow', comeBack)
    return () => window.removeEventListener('pageshow', comeBack)
  }, [])

  async function leave() {
    setIsLeaving(true)
    try {
      const { startTuvoSignIn } = await import('../../cloud/tuvo')
      await startTuvoSignIn()
    } catch {
      setIsLeaving(false)
    }
  }

  const look = { className: 'welcome-adult', 'data-testid': 'welcome-adult' }
  if (cloudClient.enabled && !session)
    return (
      <button type="button" {...look} disabled={isLeaving} onClick={leave}>
        {t('welcome.adult')}
      </button>
    )
  return (
    <a {...look} href={homes[session?.role ?? 'student']}>
      {t('welcome.adult')}
    </a>
  )
}
