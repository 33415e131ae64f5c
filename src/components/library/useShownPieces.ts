import type { PieceSummary } from '@tuvo/kiremo'
import { useDeferredValue } from 'react'

const FIRST_ROWS = 12

/** A shelf of hundreds opens with what a screen can show; the others follow while the child looks. */
export const useShownPieces = (pieces: PieceSummary[]) =>
  useDeferredValue(pieces, pieces.slice(0, FIRST_ROWS))
