import { writeZip } from '@tuvo/kiremo'

interface ExportedPiece {
  name: string
  file: string
}

const textFile = (name: string, text: string) => ({ name, data: new TextEncoder().encode(text) })

/** What a parent takes away: all that is kept about a child, and each piece as a file. */
export function archiveOf({ pieces, ...data }: Record<string, unknown>): Uint8Array<ArrayBuffer> {
  return writeZip([
    textFile('veriler.json', JSON.stringify(data, null, 2)),
    ...(pieces as ExportedPiece[]).map(({ name, file }) => textFile(name, file)),
  ])
}
