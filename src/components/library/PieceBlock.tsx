import { notesInCycle, type Piece, type PieceSummary } from '@tuvo/kiremo'
import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { getLibraryPiece, openPieceInEditor, useIsUnsaved } from '../../library'
import type { useTwoTap } from '../../platform'
import { useEditorStore } from '../../store/editor'
import { TwoTapButton } from '../shell/TwoTapButton'
import { StonePicture } from './StonePicture'

const MOST_STEPS = 16

/** How a piece begins: children know their pieces by their shape. */
function Beginning({ piece }: { piece: Piece }) {
  const steps = Math.min(piece.time.cycleSteps, MOST_STEPS)
  const { melody = [], bass = [] } = piece.sections[piece.order[0]!] ?? {}
  const notes = notesInCycle(melody.length > 0 ? melody : bass, steps)
  return <StonePicture piece={piece} notes={notes} steps={steps} />
}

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
  const { id, updatedAt } = summary
  const isUnsaved = useIsUnsaved()
  const isOpen = useEditorStore(({ piece }) => piece.id === id)
  const [piece, setPiece] = useState<Piece | null>(null)

  // biome-ignore lint/correctness/useExhaustiveDependencies: a newer save has other stones
  useEffect(() => {
    let isShown = true
    getLibraryPiece(id).then((found) => {
      if (isShown) setPiece(found)
    })
    return () => {
      isShown = false
    }
  }, [id, updatedAt])

  const open = async () => {
    if (await openPieceInEditor(id)) window.location.hash = '#editor'
    else onFailure?.()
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
      {piece ? <Beginning piece={piece} /> : <span className="stone-picture" />}
      {label}
    </TwoTapButton>
  )
}
