import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { run } from './install.mjs'
import { serve } from './serve.mjs'

/** Builds the app, serves it, and takes the build away once the work at its address is done. */
export async function withBuiltApp(work) {
  const folder = mkdtempSync(join(tmpdir(), 'ravelo-'))
  try {
    // Another build may run: this one has a folder of its own.
    const own = ['--outDir', folder, '--emptyOutDir', '--bypass-lock']
    run('npx', ['vite', 'build', '--logLevel', 'error', ...own])
    return await work(await serve(0, folder))
  } finally {
    rmSync(folder, { recursive: true })
  }
}
