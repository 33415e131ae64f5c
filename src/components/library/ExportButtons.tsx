import type { Piece } from '@tuvo/kiremo'
import { Button } from '@tuvo/ui'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { EXPORT_FORMATS, type ExportFormat, exportPiece } from './exportPiece'

export interface ExportButtonsProps {
  /** The piece to write, asked for at each press. */
  getPiece: () => Piece | null | Promise<Piece | null>
  /** Tells the buttons of one list from those of another. */
  idPrefix: string
}

/** How an export went. */
export interface ExportOutcome {
  status: 'saved' | 'failed'
  text: string
}

interface ExportButtonsOwnProps extends ExportButtonsProps {
  onEnd(outcome: ExportOutcome): void
}

export default function ExportButtons({ getPiece, idPrefix, onEnd }: ExportButtonsOwnProps) {
  const { t } = useTranslation()
  const [running, setRunning] = useState<ExportFormat | null>(null)

  const write = async (format: ExportFormat): Promise<ExportOutcome> => {
    try {
      const piece = await getPiece()
      if (!piece) return { status: 'failed', text: t('library.export.msg.unreadable') }
      const file = await exportPiece(piece, format)
      return { status: 'saved', text: t('library.export.msg.done', { file }) }
    } catch (error) {
      console.warn('Dışa aktarma başarısız:', error)
      const text = t(`library.export.msg.${format === 'svg' ? 'staffOff' : 'failed'}`)
      return { status: 'failed', text }
    }
  }
  const press = async (format: ExportFormat) => {
    setRunning(format)
    const outcome = await write(format)
    setRunning(null)
    onEnd(outcome)
  }

  return (
    <div className="export-panel">
      <div className="export-buttons">
        {EXPORT_FORMATS.map((format) => (
          <Button
            key={format}
            id={`${idPrefix}-export-${format}`}
            size="small"
            isPrimary={format === 'zip'}
            disabled={running !== null}
            onClick={() => press(format)}
          >
            {t(`library.export.${format}`)}
          </Button>
        ))}
      </div>
      <p className="g-hint">{t('library.export.hint')}</p>
    </div>
  )
}
