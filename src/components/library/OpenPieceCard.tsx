import { Button } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { usePendingImport } from '../../handoff'
import { saveCurrentPiece, startNewPiece, useIsUnsaved } from '../../library'
import type { useTwoTap } from '../../platform'
import { useEditorStore } from '../../store/editor'
import { OpenInKorvo } from '../handoff/OpenInKorvo'
import { IkonKaydet } from '../ikon'
import { TwoTapButton } from '../shell/TwoTapButton'
import { ImportFile } from './ImportFile'
import type { LibraryMessage } from './messages'

interface OpenPieceCardProps {
  twoTap: ReturnType<typeof useTwoTap>
  tell(message: LibraryMessage): void
  /** The list has changed. */
  onChange(): void
}

/** The piece that is open in the editor, and the ways for pieces to come in. */
export function OpenPieceCard({ twoTap, tell, onChange }: OpenPieceCardProps) {
  const { t } = useTranslation()
  const title = useEditorStore(({ piece }) => piece.title)
  const isUnsaved = useIsUnsaved()
  const isMusicWaiting = usePendingImport(({ pending }) => pending !== null)

  const save = async () => {
    const { status, title: saved } = await saveCurrentPiece(t('library.defaultTitle'))
    tell({
      kind: status === 'saved' ? 'ok' : 'error',
      key: `library.save.${status}`,
      values: { title: saved },
    })
    onChange()
  }
  const startNew = () => {
    startNewPiece()
    window.location.hash = '#editor'
  }
  return (
    <section className="g-card library-open" aria-label={t('library.current.label')}>
      <p className="library-open-title">
        <strong>{t('library.current.open', { title: title || t('library.untitled') })}</strong>
        {isUnsaved && <span className="library-badge">{t('library.bar.unsaved')}</span>}
      </p>
      <div className="library-ways">
        <TwoTapButton
          isPrimary={!isMusicWaiting}
          twoTap={twoTap}
          tapId="new"
          isRisky={isUnsaved}
          question={t('library.confirmUnsaved')}
          onConfirm={startNew}
        >
          {t('library.new')}
        </TwoTapButton>
        <Button onClick={save}>
          <IkonKaydet /> {t('library.bar.save')}
        </Button>
      </div>
      <div className="library-files">
        <OpenInKorvo tell={(kind, key, values) => tell({ kind, key, values })} />
        <ImportFile tell={tell} onImported={onChange} />
      </div>
      <p className="g-hint">
        {t('library.korvo.hint')} {t('library.import.hint')}
      </p>
    </section>
  )
}
