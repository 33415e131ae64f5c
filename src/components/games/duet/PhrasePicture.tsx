import { type DuetNote, duetFrame, type Piece } from '@tuvo/kiremo'
import { degreeOfPitch } from '@tuvo/theory'
import { degreeColorClass } from '@tuvo/ui'
import type { CSSProperties } from 'react'

interface PhrasePictureProps {
  piece: Piece
  notes: readonly DuetNote[]
}

function degreeOf(p: number, { scaleId, tonic }: Piece): number | null {
  const { degree, inScale } = degreeOfPitch(p, scaleId, tonic)
  return inScale ? degree : null
}

/** A phrase as small tiles: later ones further right, higher ones further up. */
export function PhrasePicture({ piece, notes }: PhrasePictureProps) {
  // Both phrases share their rows, so that the eye can compare them.
  const rows = duetFrame(piece)?.rows ?? []
  const heights = [...new Set([...rows, ...notes.map(({ p }) => p)])].sort((a, b) => b - a)
  const size = { '--steps': piece.time.cycleSteps, '--rows': heights.length } as CSSProperties
  return (
    <span className="duet-picture" style={size} aria-hidden="true">
      {notes.map(({ p, step, len }) => (
        <i
          key={`${p} ${step}`}
          className={degreeColorClass(degreeOf(p, piece))}
          style={{
            gridArea: `${heights.indexOf(p) + 1} / ${step + 1} / auto / span ${len}`,
          }}
        />
      ))}
    </span>
  )
}
