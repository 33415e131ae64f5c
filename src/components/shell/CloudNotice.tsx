import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useCloudSync } from '../../cloud'

const SHOWN_MS = 8000

type Note = 'cloud.sessionEnded' | 'cloud.offlineNote' | 'cloud.fleeting'

/**
 * Tells a child, once in each visit, that it has to sign in again, that the device has no room for
 * its work, or that its work stays on this device until there is a network. The notice goes by
 * itself.
 */
export function CloudNotice({ isSaidBelow }: { isSaidBelow: boolean }) {
  const { t } = useTranslation()
  const { hasEnded, isFleeting, status } = useCloudSync()
  const offline = status === 'offline' ? 'cloud.offlineNote' : undefined
  const ended = hasEnded ? 'cloud.sessionEnded' : offline
  const note: Note | undefined = isFleeting ? 'cloud.fleeting' : ended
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
      {note && !said.includes(note) && (isFleeting || !isSaidBelow) && (
        <p className="rv-notice">{t(note)}</p>
      )}
    </div>
  )
}
