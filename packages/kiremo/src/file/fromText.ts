/*
 * Opens a piece from file text and reports bad input as a result instead of throwing. The length
 * is tested first, then the text is parsed and checked, and a file that passes is converted.
 */
import type { Piece } from '../piece/types'
import { type KiremoParseError, parseKiremoJson } from './read'
import { pieceFromFile } from './toPiece'

/** Counted as the length of a text; far above any real piece. */
export const MAX_FILE_TEXT = 2_000_000

export type PieceTextError = KiremoParseError | { kind: 'too-large' | 'convert'; message: string }

export type PieceTextResult = { ok: true; piece: Piece } | { ok: false; error: PieceTextError }

export function pieceFromFileText(text: string, id: string): PieceTextResult {
  if (text.length > MAX_FILE_TEXT)
    return { ok: false, error: { kind: 'too-large', message: 'Dosya çok büyük' } }
  const parsed = parseKiremoJson(text)
  if (!parsed.ok) return parsed
  try {
    // A file can pass its checks and still name a scale that the catalogue lacks, so the
    // conversion may throw.
    return { ok: true, piece: pieceFromFile(parsed.value, { id }) }
  } catch (error) {
    const message = (error instanceof Error && error.message) || 'Dosya parçaya çevrilemedi'
    return { ok: false, error: { kind: 'convert', message } }
  }
}
