import { once } from 'node:events'
import { mkdirSync, mkdtempSync, readdirSync, readlinkSync, rmSync, writeFileSync } from 'node:fs'
import { connect } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, it } from 'vitest'
import { serve } from './serve.mjs'

const folder = mkdtempSync(join(tmpdir(), 'ravelo-site-'))
afterAll(() => rmSync(folder, { recursive: true }))

const openFiles = () =>
  readdirSync('/proc/self/fd').filter((entry) => {
    try {
      return readlinkSync(`/proc/self/fd/${entry}`).startsWith(folder)
    } catch {
      return false
    }
  })

// A tablet that goes away in the middle must not leave a file open: in the end no more could be.
it.skipIf(process.platform !== 'linux')('closes a file whose reader has gone away', async () => {
  writeFileSync(join(folder, 'tune.mp3'), Buffer.alloc(8_000_000))
  const port = Number(new URL(await serve(0, folder)).port)
  for (let count = 0; count < 5; count++) {
    const tablet = connect(port, '127.0.0.1')
    tablet.write('GET /tune.mp3 HTTP/1.1\r\nhost: ravelo\r\n\r\n')
    await once(tablet, 'data')
    tablet.destroy()
  }
  await expect.poll(openFiles).toEqual([])
})

it('shows the page to no frame of another site, and the notes of the build to nobody', async () => {
  writeFileSync(join(folder, 'index.html'), '<!doctype html>')
  mkdirSync(join(folder, '.vite'))
  writeFileSync(join(folder, '.vite/manifest.json'), '{}')
  const address = await serve(0, folder)
  const page = await fetch(address)
  expect([page.status, page.headers.get('content-security-policy')]).toEqual([
    200,
    "frame-ancestors 'none'",
  ])
  for (const path of ['.vite/manifest.json', '%2Evite/manifest.json', 'x/..%2F.vite/manifest.json'])
    expect((await fetch(address + path)).status).toBe(404)
})
