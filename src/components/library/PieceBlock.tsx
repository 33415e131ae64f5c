import type { PieceSummary } from '@tuvo/kiremo'
import { useTranslation } from 'react-i18next'
import { openPieceInEditor, useIsUnsaved } from '../../library'
import { goOnceDone, type useTwoTap } from '../../platform'
import { useEditorStore } from '../../store/editor'
import { TwoTapButton } from '../shell/TwoTapButton'
import { PiecePicture } from './PiecePicture'

interface PieceBlockProps {
  summary: PieceSummary
  twoTap: ReturnType<typeof useTwoTap>
  /** The word on the block. */
  label: string
  onFailure?(): void
}

/** A saved piece as a block on its shelf; touching it opens the piece in the editor. */
export function PieceBlock({ summary, twoTap, label, onFailure }: PieceBlockProps) {
  const { t } = useTranslation()
  const { id } = summary
  const isUnsaved = useIsUnsaved()
  const isOpen = useEditorStore(({ piece }) => piece.id === id)

  const open = async () => {
    // The open piece may hold more than the saved one: the child only goes back to it.
    const isKept = isOpen && isUnsaved
    if (!(await goOnceDone('#editor', async () => isKept || openPieceInEditor(id)))) onFailure?.()
  }
  return (
    <TwoTapButton
      className="piece-block"
      twoTap={twoTap}
      tapId={`open-${id}`}
      isRisky={isUnsaved && !isOpen}
      question={t('library.confirmUnsaved')}
      onConfirm={open}
    >
      <PiecePicture summary={summary} />
      {label}
    </TwoTapButton>
  )
}
