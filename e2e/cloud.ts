import { spawn } from 'node:child_process'
import { mkdtempSync, rmSync } from 'node:fs'
import { createServer } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

function freePort(): Promise<number> {
  return new Promise((resolve) => {
    const server = createServer().listen(0, '127.0.0.1', () => {
      const address = server.address()
      server.close(() => resolve(typeof address === 'object' && address ? address.port : 0))
    })
  })
}

export interface Cloud {
  address: string
  /** Makes a teacher of the first account. */
  invite: string
  /** All that its window shows. */
  said(): string
  stop(): Promise<void>
}

/** "npm run cloud" with a new database of its own. */
export async function startCloud(): Promise<Cloud> {
  const data = mkdtempSync(join(tmpdir(), 'ravelo-journey-'))
  const own = { DATABASE_URL: undefined, PORT: String(await freePort()), RAVELO_DATA: data }
  const env = { ...process.env, ...own }
  const server = spawn(process.execPath, ['tools/cloud.mjs'], { env })
  const ended = new Promise<void>((resolve) => server.once('exit', () => resolve()))
  const stop = async () => {
    server.kill('SIGTERM')
    await ended
    rmSync(data, { recursive: true, force: true })
  }

  let said = ''
  const greeting = /Ravelo: (\S+)\s+Invite code for the first teacher: (\S+)/
  const started = new Promise<RegExpExecArray | null>((resolve) => {
    for (const output of [server.stdout, server.stderr])
      output.on('data', (part) => {
        said += part
        const greeted = greeting.exec(said)
        if (greeted) resolve(greeted)
      })
    void ended.then(() => resolve(null))
  })
  const [, address, invite] = (await started) ?? []
  if (!address || !invite) throw new Error(`The server did not start:\n${said}`)
  return { address, invite, said: () => said, stop }
}
