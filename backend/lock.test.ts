import { spawn } from 'node:child_process'
import { once } from 'node:events'
import {
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  statSync,
  utimesSync,
  writeFileSync,
} from 'node:fs'
import { hostname, tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import { holderOf, lockFolder } from './lock'
import { pretendPlatform } from './testPlatform'

// No database is needed to try this.
const test = it.skipIf(process.env.DATABASE_URL)
const root = join(import.meta.dirname, '..')

let folder: string
let file: string
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'ravelo-lock-'))
  file = join(folder, 'in-use.json')
})
afterEach(() => rmSync(folder, { recursive: true }))

test.each([
  ['another computer', 'linux', { pid: 1, born: '7', host: 'music-room' }],
  // There, another program may have got the number of a server that has ended.
  ['this computer with Windows', 'win32', { pid: process.ppid, born: 'running', host: hostname() }],
])(
  'takes a folder from a server of %s only once that is silent',
  async (_, platform, holder) => {
    pretendPlatform(platform)
    writeFileSync(file, JSON.stringify({ ...holder, address: null }))
    const working = setInterval(() => utimesSync(file, new Date(), new Date()), 1000)
    await expect(lockFolder(folder)).rejects.toThrow('Another server works with the folder')
    clearInterval(working)
    const lock = await lockFolder(folder)
    expect(JSON.parse(readFileSync(file, 'utf8'))).toMatchObject({ pid: process.pid })
    lock.release()
    expect(readdirSync(folder)).toEqual([])
  },
  60_000,
)

test('keeps a folder while the database leaves the server no time', async () => {
  const lock = await lockFolder(folder)
  const touchedAt = () => statSync(file).mtimeMs
  const [before, end] = [touchedAt(), Date.now() + 30_000]
  while (touchedAt() === before && Date.now() < end);
  expect(touchedAt()).not.toBe(before)
  lock.release()
}, 60_000)

test('leaves a folder to a server that Windows hides', async () => {
  pretendPlatform('win32')
  const kill = vi.spyOn(process, 'kill').mockImplementation(() => {
    throw Object.assign(new Error('kill EPERM'), { code: 'EPERM' })
  })
  onTestFinished(() => kill.mockRestore())
  const lock = await lockFolder(folder)
  await expect(lockFolder(folder)).rejects.toThrow('Another server works with the folder')
  lock.release()
})

test('finds its server also after the computer got another name', async () => {
  const lock = await lockFolder(folder)
  const text = readFileSync(file, 'utf8')
  lock.release()
  writeFileSync(file, text.replace(hostname(), 'music-room'))
  expect(await holderOf(folder)).toMatchObject({ pid: process.pid })
})

test('ends a server that was silent for so long that another one has its folder', async () => {
  const program = [join(root, 'tools/run.mjs'), 'backend/testLock.ts', folder, String(Date.now())]
  const sleeper = spawn(process.execPath, program, { cwd: root })
  await once(sleeper.stdout, 'data')
  const taken = join(folder, '0', 'in-use.json')
  const other = JSON.stringify({ pid: 1, born: '7', host: 'music-room', address: null })
  writeFileSync(taken, other)
  expect(await once(sleeper, 'exit')).toEqual([1, null])
  expect(readFileSync(taken, 'utf8')).toBe(other)
}, 60_000)
