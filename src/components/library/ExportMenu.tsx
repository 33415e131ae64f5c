import { buttonClass } from '@tuvo/ui'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useLatePart } from '../../platform'
import type { ExportButtonsProps } from './ExportButtons'

const exportButtons = { load: () => import('./ExportButtons') }

function ExportPanel(props: ExportButtonsProps) {
  const { t } = useTranslation()
  const { Part: ExportButtons, hasFailed } = useLatePart(exportButtons)
  if (ExportButtons) return <ExportButtons {...props} />
  if (!hasFailed) return null
  return (
    <div className="export-panel">
      <p role="alert">{t('library.export.msg.failed')}</p>
    </div>
  )
}

/** Opens the ways in which a piece leaves the device; they are loaded on first use. */
export function ExportMenu(props: ExportButtonsProps) {
  const { t } = useTranslation()
  const [wasOpened, setWasOpened] = useState(false)
  return (
    <details className="export-menu" onToggle={() => setWasOpened(true)}>
      <summary className={buttonClass({ isQuiet: true, size: 'small' })}>
        {t('library.export.summary')}
      </summary>
      {wasOpened && <ExportPanel {...props} />}
    </details>
  )
}
