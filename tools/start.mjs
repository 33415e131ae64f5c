import { ensureInstalled, run } from './install.mjs'
import { serve } from './serve.mjs'

ensureInstalled()
run('npx', ['vite', 'build', '--logLevel', 'warn'])
const address = await serve(Number(process.env.PORT ?? 4173)).catch(() => serve(0))
console.log(`\nRavelo: ${address}\n`)
