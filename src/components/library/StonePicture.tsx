import type { Piece, PieceNote } from '@tuvo/kiremo'
import { degreeOfPitch } from '@tuvo/theory'
import { degreeColorClass } from '@tuvo/ui'
import type { CSSProperties, Ref } from 'react'
import './stone-picture.css'

interface StonePictureProps {
  piece: Piece
  notes: readonly Pick<PieceNote, 'p' | 'step' | 'len'>[]
  steps: number
  /** Pitches that have a row of their own even without a note. */
  rows?: readonly number[]
  ref?: Ref<HTMLSpanElement>
}

const LEAST_ROWS = 5

function degreeOf(p: number, { scaleId, tonic }: Piece): number | null {
  const { degree, inScale } = degreeOfPitch(p, scaleId, tonic)
  return inScale ? degree : null
}

/** A tune as small tiles: later ones further right, higher ones further up. */
export function StonePicture({ piece, notes, steps, rows = [], ref }: StonePictureProps) {
  const heights = [...new Set([...rows, ...notes.map(({ p }) => p)])].sort((a, b) => b - a)
  const spare = Math.max(0, LEAST_ROWS - heights.length)
  const size = { '--steps': steps, '--rows': heights.length + spare } as CSSProperties
  const rowOf = (p: number) => heights.indexOf(p) + Math.ceil(spare / 2) + 1
  return (
    <span ref={ref} className="stone-picture" style={size} aria-hidden="true">
      {notes.map(({ p, step, len }) => (
        <i
          key={`${p} ${step}`}
          className={degreeColorClass(degreeOf(p, piece))}
          style={{ gridArea: `${rowOf(p)} / ${step + 1} / auto / span ${len}` }}
        />
      ))}
    </span>
  )
}
