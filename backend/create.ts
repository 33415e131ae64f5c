// Makes a new embedded database: run.mjs … FOLDER. In a process of its own, as it takes more memory
// than all that comes after.
import { createDatabase } from './embedded'

await createDatabase(process.argv[2]!)
process.exit()
