// Serves a data folder in a process of its own, for the tests that end it: run.mjs … FOLDER
import { openHome } from './home'
import { startServer } from './server'

const { database, keys } = await openHome(process.argv[2]!)
const { address, publicKey } = await startServer({ database, keys, port: 0 })
console.log(JSON.stringify({ address, publicKey }))
