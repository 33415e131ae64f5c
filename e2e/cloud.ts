import { spawn } from 'node:child_process'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect } from '@playwright/test'
import { freePort } from './freePort'

export interface Cloud {
  address: string
  /** Makes a teacher of the first account. */
  invite: string
  /** All that the command has printed. */
  said(): string
  /** Ends the server, changes its data folder, and starts it again at the same address. */
  restart(change: (data: string) => void): Promise<void>
  stop(): Promise<void>
}

/** Starts the command, and answers once it has printed its address. */
async function run(env: NodeJS.ProcessEnv) {
  const server = spawn(process.execPath, ['tools/cloud.mjs'], { env })
  const ended = new Promise<void>((resolve) => server.once('exit', () => resolve()))
  const end = async () => {
    server.kill('SIGTERM')
    await ended
  }
  let said = ''
  const started = new Promise<string | undefined>((resolve) => {
    for (const output of [server.stdout, server.stderr])
      output.on('data', (part) => {
        said += part
        const [, address] = /Ravelo: (\S+)/.exec(said) ?? []
        if (address) resolve(address)
      })
    void ended.then(() => resolve(undefined))
  })
  const address = await started
  if (!address) throw new Error(`The server did not start:\n${said}`)
  return { address, said: () => said, end }
}

/** "npm run cloud" with a new database of its own. */
export async function startCloud(): Promise<Cloud> {
  const data = mkdtempSync(join(tmpdir(), 'ravelo-journey-'))
  const own = { DATABASE_URL: undefined, PORT: String(await freePort()), RAVELO_DATA: data }
  const env = { ...process.env, ...own }
  let server = await run(env)
  const invitation = /Invite code for the first teacher: (\S+)/
  await expect.poll(server.said).toMatch(invitation)
  return {
    address: server.address,
    invite: invitation.exec(server.said())![1]!,
    said: () => server.said(),
    async restart(change) {
      await server.end()
      change(data)
      server = await run(env)
    },
    async stop() {
      await server.end()
      rmSync(data, { recursive: true, force: true })
    },
  }
}
