import { useTranslation } from 'react-i18next'
import type { TaughtStudent } from '../../../classroom/classes'
import { CONSENT_IDS } from '../../../cloud'

/** What the parents allow. Only they can change it. */
export function ConsentDetails({
  consents,
  hasParent,
}: Pick<TaughtStudent, 'consents' | 'hasParent'>) {
  const { t } = useTranslation()
  if (!consents) return null
  if (!hasParent) return <span className="g-hint">{t('teacher.classes.consentNone')}</span>
  const granted = CONSENT_IDS.filter((id) => consents[id]?.granted)
  return (
    <details className="consents">
      <summary>
        {t('teacher.classes.consentSummary', {
          granted: granted.length,
          total: CONSENT_IDS.length,
        })}
      </summary>
      <ul>
        {CONSENT_IDS.map((id, n) => (
          <li key={id}>
            {t('parentArea.consentItem', { n })}
            <span>{t(`parentArea.${granted.includes(id) ? 'consentOn' : 'consentOff'}`)}</span>
          </li>
        ))}
      </ul>
      <p className="g-hint">{t('teacher.classes.consentReadOnly')}</p>
    </details>
  )
}
