import * as z from 'zod/mini'

// The page's policy forbids generated code; this must be said before the first schema is made.
z.config({ jitless: true })

export { z }
