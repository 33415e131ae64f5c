import {
  importZipPieces,
  type MidiImportError,
  type MidiImportStats,
  type MidiImportWarning,
  newPieceId,
  type Piece,
  type PieceTextError,
  pieceFromFileText,
  pieceFromMidi,
  type ZipImportError,
} from '@tuvo/kiremo'
import { storePiece } from './operations'

/** The scale and the home note with which a MIDI file is read. */
export interface MidiChoice {
  scaleId: string
  tonic: number
}

export type FileImportError =
  PieceTextError | MidiImportError | ZipImportError | { kind: 'storage'; message?: undefined }

/** `skipped` counts the notes that lie beside the scale of their piece: its file keeps no level. */
export type ImportedFile =
  | { kind: 'json'; title: string; skipped: number }
  | { kind: 'midi'; title: string; stats: MidiImportStats; warnings: MidiImportWarning[] }
  | { kind: 'zip'; count: number; failedNames: string[]; skipped: number }

export type FileImportOutcome =
  ({ ok: true } & ImportedFile) | { ok: false; error: FileImportError }

const refuse = (error: FileImportError) => ({ ok: false, error }) as const
const notStored = refuse({ kind: 'storage' })

export function sniffImportKind(bytes: Uint8Array): 'midi' | 'zip' | 'json' {
  const start = String.fromCharCode(...bytes.subarray(0, 4))
  if (start === 'MThd') return 'midi'
  return start === 'PK\u0003\u0004' || start === 'PK\u0005\u0006' ? 'zip' : 'json'
}

export function midiTitleFromFileName(name: string): string {
  return name.replace(/\.[^.]*$/, '').trim() || 'MIDI'
}

/** Stores the pieces one after another; stops at the first that cannot be kept. */
async function saveImportedPieces(pieces: Piece[]): Promise<boolean> {
  for (const piece of pieces) if (!(await storePiece(piece, 'Parça kaydedilemedi:'))) return false
  return true
}

const skippedIn = (pieces: Piece[]) =>
  pieces.reduce((count, { skippedEvents = 0 }) => count + skippedEvents, 0)

async function importPieceJson(bytes: Uint8Array): Promise<FileImportOutcome> {
  const read = pieceFromFileText(new TextDecoder().decode(bytes), newPieceId())
  if (!read.ok) return read
  const { piece } = read
  const isStored = await saveImportedPieces([piece])
  const skipped = skippedIn([piece])
  return isStored ? { ok: true, kind: 'json', title: piece.title, skipped } : notStored
}

async function importMidi(
  bytes: Uint8Array,
  fileName: string,
  choice: MidiChoice,
): Promise<FileImportOutcome> {
  const title = midiTitleFromFileName(fileName)
  const read = pieceFromMidi(bytes, { ...choice, id: newPieceId(), title })
  if (!read.ok) return read
  const { piece, stats, warnings } = read
  const isStored = await saveImportedPieces([piece])
  return isStored ? { ok: true, kind: 'midi', title: piece.title, stats, warnings } : notStored
}

async function importZip(bytes: Uint8Array): Promise<FileImportOutcome> {
  const read = importZipPieces(bytes, newPieceId)
  if (!read.ok) return read
  const { pieces, failed } = read.value
  if (pieces.length === 0) return refuse(failed[0]!.error)
  const isStored = await saveImportedPieces(pieces)
  const failedNames = failed.map(({ name }) => name)
  const skipped = skippedIn(pieces)
  return isStored
    ? { ok: true, kind: 'zip', count: pieces.length, failedNames, skipped }
    : notStored
}

/** Takes a chosen file into the library, whatever its name says it is. */
export async function importPieceFile(
  bytes: Uint8Array,
  fileName: string,
  choice: MidiChoice,
): Promise<FileImportOutcome> {
  const kind = sniffImportKind(bytes)
  if (kind === 'midi') return importMidi(bytes, fileName, choice)
  return kind === 'zip' ? importZip(bytes) : importPieceJson(bytes)
}
