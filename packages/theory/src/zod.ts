import { config } from 'zod/mini'

// The page's policy forbids generated code; this must be said before the first schema is made.
config({ jitless: true })

export * from 'zod/mini'
