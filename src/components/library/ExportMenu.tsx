import { buttonClass } from '@tuvo/ui'
import { lazy, Suspense, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { ExportButtonsProps } from './ExportButtons'

const ExportButtons = lazy(() => import('./ExportButtons'))

/** Opens the ways in which a piece leaves the device; they are loaded on first use. */
export function ExportMenu(props: ExportButtonsProps) {
  const { t } = useTranslation()
  const [wasOpened, setWasOpened] = useState(false)
  return (
    <details className="export-menu" onToggle={() => setWasOpened(true)}>
      <summary className={buttonClass({ isQuiet: true, size: 'small' })}>
        {t('library.export.summary')}
      </summary>
      {wasOpened && (
        <Suspense>
          <ExportButtons {...props} />
        </Suspense>
      )}
    </details>
  )
}
