// Runs a TypeScript tool of this project: node tools/run.mjs tools/NAME.ts [arguments]
import { resolve } from 'node:path'
import { runnerImport } from 'vite'

const [tool] = process.argv.splice(2, 1)
await runnerImport(resolve(tool), { logLevel: 'warn', configFile: false })
