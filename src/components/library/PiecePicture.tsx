import { notesInCycle, type Piece, type PieceSummary } from '@tuvo/kiremo'
import { useEffect, useState } from 'react'
import { getLibraryPiece } from '../../library'
import { StonePicture } from './StonePicture'

const MOST_STEPS = 16

/** How a saved piece begins: children know their pieces by their shape. */
export function PiecePicture({ summary: { id, updatedAt } }: { summary: PieceSummary }) {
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

  if (!piece) return <span className="stone-picture" />
  const steps = Math.min(piece.time.cycleSteps, MOST_STEPS)
  const { melody = [], bass = [] } = piece.sections[piece.order[0]!] ?? {}
  const notes = notesInCycle(melody.length > 0 ? melody : bass, steps)
  return <StonePicture piece={piece} notes={notes} steps={steps} />
}
