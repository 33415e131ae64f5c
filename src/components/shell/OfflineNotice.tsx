import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useCloudSync } from '../../cloud'

const SHOWN_MS = 8000

/** Says once a visit that what is made without a network stays here for now, and goes by itself. */
export function OfflineNotice({ isSaidBelow }: { isSaidBelow: boolean }) {
  const { t } = useTranslation()
  const isOffline = useCloudSync(({ status }) => status === 'offline')
  const [isSaid, setIsSaid] = useState(false)

  useEffect(() => {
    if (!isOffline) return undefined
    const timer = setTimeout(() => setIsSaid(true), SHOWN_MS)
    return () => {
      clearTimeout(timer)
      setIsSaid(true)
    }
  }, [isOffline])

  return (
    <div className="offline-notice" role="status">
      {isOffline && !isSaid && !isSaidBelow && (
        <p className="rv-notice">{t('cloud.offlineNote')}</p>
      )}
    </div>
  )
}
