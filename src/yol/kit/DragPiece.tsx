import { joinClasses } from '@tuvo/ui'
import type { ReactNode } from 'react'
import type { Drag } from './useDrag'
import './drag-piece.css'

interface DragPieceProps<Piece> {
  drag: Drag<Piece>
  piece: Piece
  label: string
  children: ReactNode
  isSelected?: boolean
  /** The help for a child who hesitates. */
  glows?: boolean
  disabled?: boolean
  testId?: string
}

/** Stones that can be carried to their place, or tapped and then their place. */
export function DragPiece<Piece>(props: DragPieceProps<Piece>) {
  const { drag, piece, label, children, isSelected, glows, disabled, testId } = props
  return (
    <button
      type="button"
      className={joinClasses(
        'drag-piece',
        drag.dragged === piece && 'is-dragged',
        glows && 'rv-yol-glow',
      )}
      aria-pressed={isSelected}
      aria-disabled={disabled}
      aria-label={label}
      data-testid={testId}
      {...drag.pieceProps(piece)}
    >
      {children}
    </button>
  )
}
