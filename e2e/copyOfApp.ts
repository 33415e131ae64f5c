import { cpSync, mkdtempSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

/** A folder with the built app, for a test that changes what is served. */
export function copyOfApp(): string {
  const folder = mkdtempSync(join(tmpdir(), 'ravelo-'))
  cpSync(process.env.DIST ?? 'dist', folder, { recursive: true })
  return folder
}
