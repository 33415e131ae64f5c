import { existsSync, readFileSync, renameSync, writeFileSync } from 'node:fs'

/** Writes a secret of the data folder so that it is there whole or not at all, also after a power cut. */
export function writeWhole(file: string, text: string): void {
  writeFileSync(`${file}.new`, text, { mode: 0o600, flush: true })
  renameSync(`${file}.new`, file)
}

/** The text of such a file; nothing when it is missing or a power cut has emptied it. */
export function readWhole(file: string): string | undefined {
  const text = existsSync(file) ? readFileSync(file, 'utf8').replaceAll('\0', '') : ''
  return text || undefined
}
