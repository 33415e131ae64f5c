/*
 * Runs the backend through run.mjs, with its path put before the other arguments.
 */
import { ensureInstalled } from './install.mjs'

ensureInstalled()
process.argv.splice(2, 0, 'backend/main.ts')
// Imported dynamically, because a static import would run before the lines above.
await import('./run.mjs')
