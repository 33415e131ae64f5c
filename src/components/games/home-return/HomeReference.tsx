import { resolveScale } from '@tuvo/theory'
import { Stone } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { useNoteNamer } from '../../../store/noteNamer'

/** Reminds of the home note: the red stone. */
export function HomeReference({ scaleId }: { scaleId: string }) {
  const { t } = useTranslation()
  const nameOf = useNoteNamer()
  const tonic = resolveScale(scaleId).defaultTonic
  return (
    <aside className="home-reference" aria-label={t('games.homeReturn.refTitle')}>
      <Stone degree={1} plaka>
        1
      </Stone>
      <p>
        <strong>{t('games.homeReturn.refTitle')}</strong>
        <span>{t('games.homeReturn.refDesc', { name: nameOf(tonic, scaleId, tonic) })}</span>
        <small className="g-hint">{t('games.homeReturn.refHint')}</small>
      </p>
    </aside>
  )
}
