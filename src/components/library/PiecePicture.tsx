import type { Piece } from '@tuvo/kiremo'
import { notesInCycle } from '@tuvo/kiremo'
import { degreeOfPitch } from '@tuvo/theory'
import { stoneColorVar } from '@tuvo/ui'
import { useEffect, useState } from 'react'
import { getLibraryPiece } from '../../library'

const WIDTH = 120
const HEIGHT = 64
const STONE = 9

/** The piece's first section as tiny stones: children know their pieces by their shape. */
function stonesOf(piece: Piece) {
  const { sections, order, time, scaleId, tonic } = piece
  const melody = notesInCycle(sections[order[0]]?.melody ?? [], time.cycleSteps)
  const pitches = melody.map(({ p }) => p)
  const lowest = Math.min(...pitches)
  const range = Math.max(1, Math.max(...pitches) - lowest)
  const column = WIDTH / time.cycleSteps
  return melody.map((note) => ({
    key: `${note.step}-${note.p}`,
    x: note.step * column + 1,
    y: (HEIGHT - STONE) * (1 - (note.p - lowest) / range),
    width: note.len * column - 2,
    color: stoneColorVar(degreeOfPitch(note.p, scaleId, tonic).degree),
  }))
}

export function PiecePicture({ id, updatedAt }: { id: string; updatedAt: number }) {
  const [piece, setPiece] = useState<Piece | null>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: a newer save has another shape
  useEffect(() => {
    let isShown = true
    getLibraryPiece(id).then((found) => {
      if (isShown) setPiece(found)
    })
    return () => {
      isShown = false
    }
  }, [id, updatedAt])
  return (
    <svg
      className="piece-picture"
      viewBox={`-6 -6 ${WIDTH + 12} ${HEIGHT + 12}`}
      aria-hidden="true"
    >
      {piece &&
        stonesOf(piece).map(({ key, color, ...place }) => (
          <rect key={key} {...place} height={STONE} rx={3} fill={color} />
        ))}
    </svg>
  )
}
