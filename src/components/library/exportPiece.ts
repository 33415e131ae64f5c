import { type Piece, pieceFileName, serializePieceJson } from '@tuvo/kiremo'
import { staffAvailability } from '@tuvo/notation'
import { downloadWav } from '../../audio'
import { downloadFile } from '../../platform'

/** In the order of their buttons. */
export const EXPORT_FORMATS = ['json', 'wav', 'svg'] as const
export type ExportFormat = (typeof EXPORT_FORMATS)[number]

function downloadText(text: string, type: string, name: string): string {
  downloadFile(new Blob([text], { type }), name)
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
  return downloadText(svg, 'image/svg+xml', pieceFileName(piece, '.svg'))
}

const writers: Record<ExportFormat, (piece: Piece) => string | Promise<string>> = {
  json: (piece) =>
    downloadText(serializePieceJson(piece), 'application/json', pieceFileName(piece)),
  wav: downloadWav,
  svg: downloadStaff,
}

/** Hands the user the piece as a file and answers its name; fails where it can't be written. */
export async function exportPiece(piece: Piece, format: ExportFormat): Promise<string> {
  return writers[format](piece)
}
