import { renderWavBytes } from '@tuvo/dsp'
import { type Piece, pieceFileName, serializePieceJson, writeMidiFile } from '@tuvo/kiremo'
import { staffAvailability } from '@tuvo/notation'
import { downloadWav } from '../../audio'
import { downloadFile } from '../../platform'
import { exportPackageZip } from './exportPackage'

/** In the order of their buttons. */
export const EXPORT_FORMATS = ['json', 'midi', 'wav', 'svg', 'zip'] as const
export type ExportFormat = (typeof EXPORT_FORMATS)[number]

function download(data: BlobPart, type: string, name: string): string {
  downloadFile(new Blob([data], { type }), name)
  return name
}

/** The staff of the whole piece; null where the piece has none. */
export async function pieceStaffSvg(piece: Piece): Promise<string | null> {
  if (!staffAvailability(piece.level, piece.pitchSystem).available) return null
  const { renderPieceStaffSvg } = await import('@tuvo/notation/engrave')
  return renderPieceStaffSvg(piece)
}

async function downloadStaff(piece: Piece): Promise<string> {
  const svg = await pieceStaffSvg(piece)
  if (svg === null) throw new RangeError('Dizek bu parçada kapalı')
  return download(svg, 'image/svg+xml', pieceFileName(piece, '.svg'))
}

export function downloadMidi(piece: Piece): string {
  return download(writeMidiFile(piece).bytes, 'audio/midi', pieceFileName(piece, '.mid'))
}

async function downloadPackage(piece: Piece): Promise<string> {
  const zip = exportPackageZip(piece, renderWavBytes(piece), await pieceStaffSvg(piece))
  return download(zip, 'application/zip', pieceFileName(piece, '.zip'))
}

const writers: Record<ExportFormat, (piece: Piece) => string | Promise<string>> = {
  json: (piece) => download(serializePieceJson(piece), 'application/json', pieceFileName(piece)),
  midi: downloadMidi,
  wav: downloadWav,
  svg: downloadStaff,
  zip: downloadPackage,
}

/** Hands the user the piece as a file and answers its name; fails where it can't be written. */
export async function exportPiece(piece: Piece, format: ExportFormat): Promise<string> {
  return writers[format](piece)
}
