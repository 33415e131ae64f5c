import { useId, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { NoticePackage, NoticesRecord } from './notices'

interface LicenseRowProps {
  notice: NoticePackage
  texts: NoticesRecord['texts']
}

function LicenseDetails({ notice, texts }: LicenseRowProps) {
  const { t } = useTranslation()
  return (
    <>
      {notice.copyright && <p>{notice.copyright}</p>}
      {notice.repository && (
        <p>
          <a href={notice.repository} target="_blank" rel="noopener noreferrer">
            {t('licenses.source')}
          </a>
        </p>
      )}
      {notice.texts.map(({ label, id }) => (
        <figure key={id}>
          <figcaption>{label}</figcaption>
          <section
            className="licenses-text"
            // biome-ignore lint/a11y/noNoninteractiveTabindex: it scrolls, also by keyboard
            tabIndex={0}
            lang="en"
            aria-label={`${notice.name}: ${label}`}
            data-testid="license-text"
          >
            {texts[id]}
          </section>
        </figure>
      ))}
    </>
  )
}

/** A package whose licence opens below its name. */
export function LicenseRow({ notice, texts }: LicenseRowProps) {
  const { t } = useTranslation()
  const [isOpen, setIsOpen] = useState(false)
  const regionId = useId()
  return (
    <li data-testid="license-item" data-package={notice.name}>
      <button
        type="button"
        className="licenses-row"
        aria-expanded={isOpen}
        aria-controls={isOpen ? regionId : undefined}
        onClick={() => setIsOpen(!isOpen)}
      >
        <strong>{notice.name}</strong>
        <span>{notice.version}</span>
        {notice.kind === 'font' && <span className="licenses-tag">{t('licenses.font')}</span>}
        <span className="licenses-tag">{notice.license}</span>
      </button>
      {isOpen && (
        <section id={regionId} className="licenses-details" aria-label={notice.name}>
          <LicenseDetails notice={notice} texts={texts} />
        </section>
      )}
    </li>
  )
}
