import type { ComponentType, CSSProperties } from 'react'
import { joinClasses } from '../../joinClasses'

interface ToyPieceProps {
  toy: ComponentType
  /** Where its foot stands: a length or a share of the land it stands on. */
  x: string
  y?: string
  size?: number
  className?: string
}

/** A toy standing in a landscape or on a shelf. */
export function ToyPiece({ toy: Toy, x, y = '0px', size = 1, className }: ToyPieceProps) {
  return (
    <svg
      className={joinClasses('g-toy', className)}
      style={{ '--x': x, '--y': y, '--toy-size': size } as CSSProperties}
      viewBox="-70 -100 140 110"
      aria-hidden="true"
    >
      <Toy />
    </svg>
  )
}
