import { notesInCycle, type Piece, type PieceSummary } from '@tuvo/kiremo'
import { useEffect, useRef, useState } from 'react'
import { getLibraryPiece } from '../../library'
import { StonePicture } from './StonePicture'

const MOST_STEPS = 16
/** Pictures are ready before the child scrolls to them. */
const AHEAD = '400px'

/** How a saved piece begins: children know their pieces by their shape. */
export function PiecePicture({ summary: { id, updatedAt } }: { summary: PieceSummary }) {
  const [piece, setPiece] = useState<Piece | null>(null)
  const picture = useRef<HTMLSpanElement>(null)

  // biome-ignore lint/correctness/useExhaustiveDependencies: a newer save has other stones
  useEffect(() => {
    let isShown = true
    const load = async () => {
      const found = await getLibraryPiece(id)
      if (isShown) setPiece(found)
    }
    const sight = new IntersectionObserver(
      (changes) => {
        if (!changes.some(({ isIntersecting }) => isIntersecting)) return
        sight.disconnect()
        void load()
      },
      { rootMargin: AHEAD },
    )
    sight.observe(picture.current!)
    return () => {
      isShown = false
      sight.disconnect()
    }
  }, [id, updatedAt])

  if (!piece) return <span ref={picture} className="stone-picture" />
  const steps = Math.min(piece.time.cycleSteps, MOST_STEPS)
  const { melody = [], bass = [] } = piece.sections[piece.order[0]!] ?? {}
  const notes = notesInCycle(melody.length > 0 ? melody : bass, steps)
  return <StonePicture ref={picture} piece={piece} notes={notes} steps={steps} />
}
