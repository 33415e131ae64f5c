import { buttonClass } from '@tuvo/ui'
import { type ComponentProps, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { closeMenu, floatingMenu, useLatePart } from '../../platform'
import type ExportButtons from './ExportButtons'
import type { ExportButtonsProps, ExportOutcome } from './ExportButtons'
import { PassingMessage } from './PassingMessage'

const exportButtons = { load: () => import('./ExportButtons') }

function ExportPanel(props: ComponentProps<typeof ExportButtons>) {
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
  const menu = useRef<HTMLDetailsElement>(null)
  const [wasOpened, setWasOpened] = useState(false)
  const [last, setLast] = useState<ExportOutcome & { at: number }>()
  const end = (outcome: ExportOutcome) => {
    // The pressed button was disabled during the export, and so lost the focus.
    if (document.activeElement === document.body) menu.current?.querySelector('summary')?.focus()
    if (menu.current) closeMenu(menu.current)
    setLast({ ...outcome, at: Date.now() })
  }
  return (
    <div className="export-menu">
      <details
        ref={menu}
        onToggle={(event) => {
          setWasOpened(true)
          floatingMenu.onToggle(event)
        }}
      >
        <summary className={buttonClass({ isQuiet: true, size: 'small' })}>
          {t('library.export.summary')}
        </summary>
        {wasOpened && <ExportPanel {...props} onEnd={end} />}
      </details>
      <PassingMessage message={last} />
    </div>
  )
}
