// The thread with which lock.ts shows that its server still runs.
import { utimesSync } from 'node:fs'
import { parentPort, workerData } from 'node:worker_threads'

const held = new Set()
parentPort.on('message', ({ file, isHeld }) => (isHeld ? held.add(file) : held.delete(file)))

function touch(file) {
  try {
    utimesSync(file, new Date(), new Date())
  } catch {
    // The folder may lie on a network that is away for a moment.
  }
}

setInterval(() => held.forEach(touch), workerData)
