import { type LibraryRecord, type Piece, pieceFromLibraryRecord, pieceHasNotes } from '@tuvo/kiremo'
import { useEffect, useMemo, useState } from 'react'
import { listPieceRecords } from '../../db'
import { readYolTunes } from '../tunes/tunes'
import { buildTunePool, type TunePoolItem, type TunePoolRequest } from './tunePool'

const NONE: Piece[] = []

/** The child's saved pieces that have notes, the newest first: a concert offers only a few. */
async function readPieces(): Promise<Piece[]> {
  const saved = (await listPieceRecords()).flatMap((record) => {
    const piece = pieceFromLibraryRecord(record)
    if (!piece || !pieceHasNotes(piece)) return []
    return { piece, savedAt: (record as LibraryRecord).updatedAt }
  })
  return saved.sort((one, other) => other.savedAt - one.savedAt).map(({ piece }) => piece)
}

/** They arrive after the first render. When a game is shown again, only a concert reads them anew. */
function useLibraryPieces(isForLesson: boolean, isForConcert: boolean): Piece[] {
  const [pieces, setPieces] = useState(NONE)
  const isAwaited = isForConcert || (isForLesson && pieces === NONE)
  useEffect(() => {
    if (!isAwaited) return
    let isWanted = true
    void readPieces().then((read) => {
      if (isWanted) setPieces(read)
    })
    return () => {
      isWanted = false
    }
  }, [isAwaited])
  return pieces
}

/** The tunes that a game can offer: the child's own, and behind them the starters. */
export function useTunePool({
  week,
  fromLesson = false,
  order,
  rows,
  otherPieces = false,
}: TunePoolRequest): TunePoolItem[] {
  const [tunes] = useState(readYolTunes)
  const pieces = useLibraryPieces(fromLesson, otherPieces)
  return useMemo(
    () => buildTunePool({ week, fromLesson, order, rows, otherPieces, pieces, tunes }),
    [week, fromLesson, order, rows, otherPieces, pieces, tunes],
  )
}
