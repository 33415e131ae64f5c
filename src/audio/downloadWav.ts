import { type RenderOptions, renderWavBytes } from '@tuvo/dsp'
import { type Piece, pieceFileName } from '@tuvo/kiremo'
import { downloadFile } from '../platform'

/** Hands the user the piece as a WAV file and answers its name. Throws when it cannot be rendered. */
export function downloadWav(piece: Piece, options?: RenderOptions): string {
  const name = pieceFileName(piece, '.wav')
  downloadFile(new Blob([renderWavBytes(piece, options)], { type: 'audio/wav' }), name)
  return name
}
