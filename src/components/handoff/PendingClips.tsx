import { localizedName, resolveScale } from '@tuvo/theory'
import { Button } from '@tuvo/ui'
import { useEffect, useId, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { type PendingClips as Clips, savePendingImport, usePendingImport } from '../../handoff'
import { useUiLanguage } from '../../i18n'
import { MAX_TITLE_LENGTH, useIsUnsaved } from '../../library'
import { goOnceDone, useTwoTap } from '../../platform'
import { TwoTapButton } from '../shell/TwoTapButton'
import './handoff.css'

/** What has come, on which scale it lies, and what could not come along. */
function Facts({ clips: { suggestion, stats, losses } }: { clips: Clips }) {
  const { t } = useTranslation()
  const language = useUiLanguage()
  return (
    <>
      <p>
        {t('library.korvo.suggestion', {
          scale: localizedName(resolveScale(suggestion.scaleId), language),
          tonic: suggestion.tonic % 12,
          overlap: Math.round(suggestion.overlap * 100),
        })}
      </p>
      <p>
        {t('library.korvo.pendingStats', {
          count: stats.imported,
          outOfScale: stats.outOfScale,
        })}
      </p>
      {losses.length > 0 && (
        <ul className="g-hint clips-losses" lang="tr">
          {losses.map((loss) => (
            <li key={loss}>{loss}</li>
          ))}
        </ul>
      )}
    </>
  )
}

/** Music from Korvo waits here until the child keeps it or lets it go. */
export function PendingClips({ onFailure }: { onFailure(): void }) {
  const { t } = useTranslation()
  const { pending, setPending } = usePendingImport()
  const isUnsaved = useIsUnsaved()
  const twoTap = useTwoTap()
  const [title, setTitle] = useState('')
  const [isSaving, setIsSaving] = useState(false)
  const headingId = useId()
  const card = useRef<HTMLElement>(null)
  // On a small screen the music appears below the visible part.
  useEffect(() => {
    if (pending) card.current?.scrollIntoView({ block: 'nearest' })
  }, [pending])
  if (!pending) return null

  const keep = async () => {
    setIsSaving(true)
    const name = title.trim() || t('library.korvo.defaultTitle')
    const isKept = await goOnceDone('#editor', () => savePendingImport(name))
    setIsSaving(false)
    if (!isKept) onFailure()
  }
  return (
    <section ref={card} className="g-card clips" aria-labelledby={headingId}>
      <h2 id={headingId}>{t('library.korvo.pendingTitle')}</h2>
      <Facts clips={pending} />
      <label className="g-field clips-title">
        {t('library.korvo.titleLabel')}
        <input
          value={title}
          maxLength={MAX_TITLE_LENGTH}
          placeholder={t('library.korvo.defaultTitle')}
          onChange={(event) => setTitle(event.target.value)}
        />
      </label>
      <div className="clips-ways">
        <TwoTapButton
          isPrimary
          twoTap={twoTap}
          tapId="keep"
          isRisky={isUnsaved}
          question={t('library.confirmUnsaved')}
          disabled={isSaving}
          onConfirm={keep}
        >
          {t('library.korvo.confirm')}
        </TwoTapButton>
        <Button isQuiet disabled={isSaving} onClick={() => setPending(null)}>
          {t('library.korvo.cancel')}
        </Button>
      </div>
    </section>
  )
}
