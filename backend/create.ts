// Makes a new embedded database: run.mjs … FOLDER. In a process of its own, as it takes more memory
// than all that comes after.
import { migrate, openEmbedded } from './database'

const database = await openEmbedded(process.argv[2])
await migrate(database)
await database.close()
process.exit()
