import { MAX_FILE_TEXT, type PieceTextError, pieceFromFileText } from '../file/fromText'
import type { Piece } from '../piece/types'
import { listZip, openListings } from './read'

/** No file that can be brought in is larger. */
export const MAX_ARCHIVE_BYTES = 32_000_000
const MAX_PIECES = 20
/** How large all pieces may be together once unpacked: a tiny archive can grow to any size. */
const MAX_UNPACKED_BYTES = 4 * MAX_FILE_TEXT

export interface ZipImportError {
  kind: 'too-large' | 'zip' | 'zip-no-piece' | 'zip-too-many'
  message: string
}

export interface ZipImportResult {
  pieces: Piece[]
  failed: { name: string; error: PieceTextError }[]
}

const refuse = (kind: ZipImportError['kind'], message: string) =>
  ({ ok: false, error: { kind, message } }) as const

/** Reads the piece files of an archive, wherever they lie in it. */
export function importZipPieces(
  bytes: Uint8Array,
  newId: () => string,
): { ok: true; value: ZipImportResult } | { ok: false; error: ZipImportError } {
  if (bytes.length > MAX_ARCHIVE_BYTES) return refuse('too-large', 'ZIP dosyası çok büyük')
  const listed = listZip(bytes)
  if (!listed.ok) return refuse('zip', listed.error)
  // Counted before anything is opened: a small archive can hold a great many large files.
  const files = listed.value.filter(({ name }) => /\.kiremo\.json$/i.test(name))
  if (files.length === 0) return refuse('zip-no-piece', 'ZIP içinde .kiremo.json dosyası yok')
  if (files.length > MAX_PIECES)
    return refuse('zip-too-many', `ZIP içinde ${MAX_PIECES} parçadan çok var`)
  // A single file that is too large is named as such when it is opened.
  const unpacked = files.reduce((sum, { size }) => sum + Math.min(size, MAX_FILE_TEXT), 0)
  if (unpacked > MAX_UNPACKED_BYTES) return refuse('too-large', 'ZIP dosyası çok büyük')
  const opened = openListings(bytes, files, MAX_FILE_TEXT)
  if (!opened.ok) return refuse('zip', opened.error)

  const text = new TextDecoder()
  const result: ZipImportResult = { pieces: [], failed: [] }
  for (const { name, data } of opened.value) {
    const read = pieceFromFileText(text.decode(data), newId())
    if (read.ok) result.pieces.push(read.piece)
    else result.failed.push({ name, error: read.error })
  }
  return { ok: true, value: result }
}
