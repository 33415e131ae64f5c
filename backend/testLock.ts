// Tries to lock many folders, each at the same moment as other processes: run.mjs … FOLDER START
import { join } from 'node:path'
import { lockFolder } from './lock'

const ROUNDS = 200
const ROUND_MS = 10
const [folder = '', start] = process.argv.slice(2)
const won: number[] = []
for (let round = 0; round < ROUNDS; round++) {
  while (Date.now() < Number(start) + round * ROUND_MS);
  try {
    await lockFolder(join(folder, String(round)))
    won.push(round)
  } catch {}
}
console.log(JSON.stringify(won))
// Runs on until it is told to end: with its end the lock would be free.
process.stdin.once('data', () => process.exit()).resume()
