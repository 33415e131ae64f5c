import { useTranslation } from 'react-i18next'
import type { HearingNote } from './useHearing'

const texts = { retry: 'yol.audioRetry', skipped: 'yol.audioSkipped' } as const

/** Says why nothing was heard, and how it goes on. */
export function SilenceNote({ note }: { note: HearingNote | undefined }) {
  const { t } = useTranslation()
  if (!note) return null
  return (
    <p className="rv-yol-note" role="status" data-state={note}>
      {t(texts[note])}
    </p>
  )
}
