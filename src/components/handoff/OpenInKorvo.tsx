import { pieceHasNotes } from '@tuvo/kiremo'
import { Button } from '@tuvo/ui'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { openInKorvo } from '../../handoff'
import type { TextKey } from '../../i18n'
import { useEditorStore } from '../../store/editor'

interface OpenInKorvoProps {
  /** Shows how it went: a text's key and its values. */
  tell(kind: 'ok' | 'error', key: TextKey, values?: Record<string, string>): void
}

/** Hands the open piece to the sibling application. */
export function OpenInKorvo({ tell }: OpenInKorvoProps) {
  const { t } = useTranslation()
  const [isOpening, setIsOpening] = useState(false)

  const open = async () => {
    if (!pieceHasNotes(useEditorStore.getState().piece)) return tell('error', 'library.korvo.empty')
    setIsOpening(true)
    const outcome = await openInKorvo()
    setIsOpening(false)
    if (outcome.status === 'downloaded')
      return tell('ok', 'library.korvo.downloaded', { file: outcome.fileName })
    tell(outcome.status === 'opened' ? 'ok' : 'error', `library.korvo.${outcome.status}`)
  }
  return (
    <Button size="small" disabled={isOpening} onClick={open}>
      {t('library.korvo.open')}
    </Button>
  )
}
