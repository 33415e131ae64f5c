import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useCloudSync } from '../../cloud'

const SHOWN_MS = 8000

type Note = 'cloud.sessionEnded' | 'cloud.offlineNote'

/**
 * Says once a visit that a child has to sign in again, or that what is made without a network stays
 * here for now. It goes by itself.
 */
export function CloudNotice({ isSaidBelow }: { isSaidBelow: boolean }) {
  const { t } = useTranslation()
  const { hasEnded, status } = useCloudSync()
  const offline = status === 'offline' ? 'cloud.offlineNote' : undefined
  const note: Note | undefined = hasEnded ? 'cloud.sessionEnded' : offline
  const [said, setSaid] = useState<readonly Note[]>([])

  useEffect(() => {
    if (!note) return undefined
    const markSaid = () => setSaid((notes) => (notes.includes(note) ? notes : [...notes, note]))
    const timer = setTimeout(markSaid, SHOWN_MS)
    return () => {
      clearTimeout(timer)
      markSaid()
    }
  }, [note])

  return (
    <div className="cloud-notice" role="status">
      {note && !said.includes(note) && !isSaidBelow && <p className="rv-notice">{t(note)}</p>}
    </div>
  )
}
