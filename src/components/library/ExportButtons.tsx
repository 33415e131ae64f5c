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

export default function ExportButtons({ getPiece, idPrefix }: ExportButtonsProps) {
  const { t } = useTranslation()
  const [running, setRunning] = useState<ExportFormat | null>(null)
  const [message, setMessage] = useState('')

  const write = async (format: ExportFormat): Promise<string> => {
    try {
      const piece = await getPiece()
      if (!piece) return t('library.export.msg.unreadable')
      return t('library.export.msg.done', { file: await exportPiece(piece, format) })
    } catch (error) {
      console.warn('Dışa aktarma başarısız:', error)
      return t(`library.export.msg.${format === 'svg' ? 'staffOff' : 'failed'}`)
    }
  }
  const press = async (format: ExportFormat) => {
    setRunning(format)
    setMessage('')
    setMessage(await write(format))
    setRunning(null)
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
      <p role="status">{message}</p>
    </div>
  )
}
