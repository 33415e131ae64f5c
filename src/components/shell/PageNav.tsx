import { buttonClass } from '@tuvo/ui'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonEv } from '../ikon'

interface PageNavProps {
  title: string
  sub?: string
  /** The screen's own controls, at the far end. */
  right?: ReactNode
  /** Inside another screen, which has its own way back. */
  embedded?: boolean
}

/** The header of the ordinary screens. */
export function PageNav({ title, sub, right, embedded = false }: PageNavProps) {
  const { t } = useTranslation()
  const Heading = embedded ? 'h2' : 'h1'
  return (
    <nav className="rv-nav" aria-label={t('nav.label')}>
      {!embedded && (
        <a
          className={buttonClass({ size: 'small' }, 'rv-nav-home')}
          href="#menu"
          data-testid="nav-menu"
        >
          <IkonEv /> <span>{t('nav.menu')}</span>
        </a>
      )}
      <Heading className="rv-nav-title">{title}</Heading>
      {sub && <p className="rv-nav-sub">{sub}</p>}
      <span className="rv-nav-space" />
      {right}
    </nav>
  )
}
