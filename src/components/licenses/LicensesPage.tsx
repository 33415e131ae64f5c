import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { APP_VERSION } from '../../platform'
import { PageNav } from '../shell/PageNav'
import { LicenseRow } from './LicenseRow'
import { filterPackages, NOTATION_FONT_PACKAGE, type NoticesRecord } from './notices'
import './licenses.css'

function useNotices() {
  const [notices, setNotices] = useState<NoticesRecord>()
  const [hasFailed, setHasFailed] = useState(false)
  useEffect(() => {
    let isShown = true
    import('../../licenses.generated').then(
      (module) => isShown && setNotices(module.notices),
      () => isShown && setHasFailed(true),
    )
    return () => {
      isShown = false
    }
  }, [])
  return { notices, hasFailed }
}

function NotationFontCard({ packages }: NoticesRecord) {
  const { t } = useTranslation()
  const font = packages.find(({ name }) => name === NOTATION_FONT_PACKAGE)
  if (!font) return null
  return (
    <section className="g-card" data-testid="licenses-notation-font">
      <h2>{t('licenses.bravura.title')}</h2>
      <p>{t('licenses.bravura.body', { name: font.name, version: font.version })}</p>
    </section>
  )
}

function NoticesList({ packages, texts }: NoticesRecord) {
  const { t } = useTranslation()
  const [search, setSearch] = useState('')
  const shown = filterPackages(packages, search)
  return (
    <>
      <label className="g-field">
        {t('licenses.searchLabel')}
        <input
          type="search"
          autoComplete="off"
          spellCheck={false}
          placeholder={t('licenses.searchPlaceholder')}
          value={search}
          onChange={(event) => setSearch(event.target.value)}
          data-testid="licenses-search"
        />
      </label>
      <p className="g-hint" role="status" data-testid="licenses-count">
        {t('licenses.count', { shown: shown.length, total: packages.length })}
      </p>
      <ul className="licenses-list" aria-label={t('licenses.listLabel')}>
        {shown.map((notice) => (
          <LicenseRow key={notice.name} notice={notice} texts={texts} />
        ))}
      </ul>
      {shown.length === 0 && <p>{t('licenses.none')}</p>}
    </>
  )
}

export default function LicensesPage() {
  const { t } = useTranslation()
  const { notices, hasFailed } = useNotices()
  return (
    <main className="rv-page licenses" data-testid="licenses-page">
      <PageNav title={t('licenses.title')} sub={t('licenses.sub')} />
      <p>{t('licenses.intro')}</p>
      {hasFailed && (
        <p className="rv-notice rv-notice--retry" role="alert" data-testid="licenses-error">
          {t('licenses.failed')}
        </p>
      )}
      {notices && (
        <>
          <p className="g-hint" data-testid="app-version">
            {t('licenses.version', { version: APP_VERSION })}
          </p>
          <NotationFontCard {...notices} />
          <NoticesList {...notices} />
        </>
      )}
    </main>
  )
}
