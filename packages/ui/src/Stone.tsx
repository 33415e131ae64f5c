import type { HTMLAttributes } from 'react'
import { joinClasses } from './joinClasses'
import { stoneClass } from './stoneClasses'

export type StoneState = 'lit' | 'pressed' | 'selected' | 'correct' | 'retry' | 'dimmed'

interface StoneProps extends HTMLAttributes<HTMLSpanElement> {
  /** A scale degree; 8 is the upper home, none is a rest. */
  degree?: number | null
  state?: StoneState
  /** Leaves a round spot without the pattern behind the number; off for stones that have none. */
  plaka?: boolean
}

/** A stone to look at. One to press is a button with the classes of `stoneClass`. */
export function Stone({ degree, state, plaka, className, ...rest }: StoneProps) {
  const classes = joinClasses(stoneClass(degree, { plaka }), state && `is-${state}`, className)
  return <span className={classes} {...rest} />
}
