// Serves the app and its backend at one address: npm run cloud [-- class | invite]
import { execFile } from 'node:child_process'
import { once } from 'node:events'
import { readFileSync } from 'node:fs'
import { createServer } from 'node:net'
import { homedir } from 'node:os'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { answerFile } from '../tools/serve.mjs'
import { namesIn, networkAddresses, networkName, newAddresses, ownCertificate } from './certificate'
import { type Database, isDiskFull } from './database'
import { remove, renameForGood, syncTree } from './disk'
import { openHome } from './home'
import { inviteFrom, newInvite } from './invite'
import { holderOf } from './lock'
import { startServer } from './server'
import { keysIn } from './tokens'
import { everyDay } from './upkeep'

const root = join(import.meta.dirname, '..')
const { DATABASE_URL, RAVELO_CERT, RAVELO_CERT_KEY } = process.env
const port = Number(process.env.PORT || 4174)
const folder = process.env.RAVELO_DATA || join(homedir(), 'ravelo-data')
/** The built app lies in the data folder, as it contains the public key of that folder. */
const builtFolder = join(folder, 'app')
const say = (line: string) => console.log(line)

/**
 * Builds the app, which finds the backend at the address that its page came from. Until it is
 * ready, tablets get the one that was built at the last start.
 */
async function build(publicKey: string, addresses: string[]): Promise<void> {
  const env = {
    ...process.env,
    NODE_ENV: 'production',
    VITE_CLOUD_URL: 'page',
    VITE_CLOUD_KEY: publicKey,
    RAVELO_SOCKETS: addresses.map((address) => address.replace(/^http/, 'ws')).join(' '),
  }
  const vite = join(root, 'node_modules/vite/bin/vite.js')
  const unfinished = `${builtFolder}.new`
  const target = ['--outDir', unfinished, '--emptyOutDir']
  // Another folder's server may be building its own copy.
  const args = [vite, 'build', '--logLevel', 'warn', '--bypass-lock', ...target]
  try {
    await promisify(execFile)(process.execPath, args, { cwd: root, env })
    // Tablets keep these files for a year: none may be served that a power cut has left empty.
    await syncTree(unfinished)
    remove(builtFolder)
    renameForGood(unfinished, builtFolder)
  } finally {
    // What a failed build leaves behind could fill the disk.
    remove(unfinished)
  }
}

/** What opens the server to the other devices of the room. */
async function classroom() {
  if (RAVELO_CERT && RAVELO_CERT_KEY) {
    const [cert, key] = [readFileSync(RAVELO_CERT, 'utf8'), readFileSync(RAVELO_CERT_KEY, 'utf8')]
    return { hosts: [...namesIn(cert), ...networkAddresses()], certificate: { cert, key } }
  }
  for (const address of newAddresses(folder))
    say(`${address} is new: on tablets that open it, every child signs in anew with its card.`)
  const hosts = [...networkAddresses(), ...networkName()]
  const certificate = await ownCertificate(folder)
  if (certificate.isRenewed)
    say('There is a new certificate: install it on every tablet that had the old one.')
  return { hosts, certificate }
}

/** Fails early if the port is taken, as making a database takes a while. */
async function demandFreePort(host: string): Promise<void> {
  const probe = createServer().listen(port, host)
  await once(probe, 'listening')
  probe.close()
  await once(probe, 'close')
}

const isWithoutTeacher = async (database: Database) => {
  const [row] = await database.transaction((query) =>
    query(`select not exists (select from public.profiles where role = 'teacher') as is_so`),
  )
  return row?.is_so === true
}

async function serve(isForClass: boolean): Promise<void> {
  const host = isForClass ? '0.0.0.0' : '127.0.0.1'
  await demandFreePort(host).catch(async (error) => {
    // Where the folder's own server has the port, the folder says so.
    if (!(await holderOf(folder))) throw error
  })
  say('Ravelo is getting ready. This can take a minute.')
  const { database, keys, lock, copy } = await openHome(folder, DATABASE_URL)
  const server = await startServer({
    ...{ database, keys, port, host, say },
    ...(isForClass ? await classroom() : {}),
    serveFile: (request, response) => answerFile(builtFolder, request, response),
  })
  lock.announce(server.address)
  const upkeep = everyDay(database, copy, say)

  let isEnding = false
  const end = async () => {
    if (isEnding) return
    isEnding = true
    upkeep.stop()
    await upkeep.ready
    await server.close()
    process.exit()
  }
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, end)

  await build(keys.publicKey, server.addresses)
  say(
    `\nRavelo: ${(isForClass ? server.addresses.slice(2) : server.addresses.slice(0, 1)).join('  ')}`,
  )
  if (await isWithoutTeacher(database))
    say(`Invite code for the first teacher: ${await newInvite(database)}`)
}

async function invite(): Promise<void> {
  const running = await holderOf(folder)
  if (running?.address) return say(await inviteFrom(running.address, keysIn(folder)))
  const home = await openHome(folder, DATABASE_URL)
  say(await newInvite(home.database))
  await home.close()
}

const commands: Record<string, () => Promise<void>> = {
  '': () => serve(false),
  class: () => serve(true),
  invite,
}

const command = commands[process.argv[2] ?? '']
try {
  if (!command) throw new Error('Usage: npm run cloud [-- class | invite]')
  await command()
} catch (error) {
  const { code, message } = error as { code?: string; message: string }
  if (code === 'EADDRINUSE') console.error(`Port ${port} is taken. Set PORT to another one.`)
  else console.error(isDiskFull(error) ? 'The disk is full.' : message)
  process.exit(1)
}
