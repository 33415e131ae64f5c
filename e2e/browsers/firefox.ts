import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { createInterface } from 'node:readline'
import WebSocket from 'ws'
import type { Browser } from './browser'

const preferences = { 'dom.w3c_touch_events.enabled': 1 }

/** Starts Firefox, which listens to WebDriver's commands on a socket. */
export async function startFirefox(): Promise<Browser> {
  const profile = await mkdtemp(join(tmpdir(), 'firefox-'))
  const lines = Object.entries(preferences).map(
    ([name, value]) => `user_pref(${JSON.stringify(name)}, ${JSON.stringify(value)});`,
  )
  await writeFile(join(profile, 'user.js'), lines.join('\n'))
  const options = ['--headless', '--no-remote', '--profile', profile, '--remote-debugging-port=0']
  const firefox = spawn('firefox-esr', options, { stdio: ['ignore', 'ignore', 'pipe'] })
  const ended = once(firefox, 'exit')

  const socket = new WebSocket(`${await addressIn(firefox.stderr)}/session`)
  await once(socket, 'open')
  let count = 0
  const send = <Answer>(method: string, params: object): Promise<Answer> => {
    const id = ++count
    socket.send(JSON.stringify({ id, method, params }))
    return new Promise((resolve, reject) => {
      const listen = (data: WebSocket.RawData) => {
        const answer = JSON.parse(String(data))
        if (answer.id !== id) return
        socket.off('message', listen)
        if (answer.type === 'success') resolve(answer.result)
        else reject(new Error(`${method}: ${answer.message}`))
      }
      socket.on('message', listen)
    })
  }

  await send('session.new', { capabilities: {} })
  const { context } = await send<{ context: string }>('browsingContext.create', { type: 'tab' })

  return {
    async open(url) {
      await send('browsingContext.navigate', { context, url, wait: 'complete' })
      // Where a page comes from another process, it has no focus yet.
      await send('browsingContext.activate', { context })
    },
    async run(script) {
      const answer = await send<{
        result: { value: string }
        exceptionDetails?: { text: string }
      }>('script.evaluate', { expression: script, target: { context }, awaitPromise: true })
      if (answer.exceptionDetails) throw new Error(answer.exceptionDetails.text)
      return answer.result.value
    },
    async act(actions) {
      await send('input.performActions', { context, actions })
    },
    async resize(width, height) {
      await send('browsingContext.setViewport', { context, viewport: { width, height } })
    },
    async picture() {
      const { data } = await send<{ data: string }>('browsingContext.captureScreenshot', {
        context,
      })
      return Buffer.from(data, 'base64')
    },
    async close() {
      await send('browser.close', {})
      await ended
      await rm(profile, { recursive: true, force: true, maxRetries: 5 })
    },
  }
}

async function addressIn(output: NodeJS.ReadableStream): Promise<string> {
  for await (const line of createInterface(output)) {
    const address = line.match(/WebDriver BiDi listening on (\S+)/)
    if (address) return address[1]
  }
  throw new Error('Firefox has ended before it listened.')
}
