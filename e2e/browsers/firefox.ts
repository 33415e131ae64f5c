/*
 * Runs Firefox without a window, on a fresh profile and with a silent sound server, and steers it
 * by WebDriver BiDi. Settings and sound come first, then Firefox, whose error output tells the
 * address for the socket. `connect` turns that socket into one `send` function, and the methods of
 * the returned browser all use it on the same tab.
 */
import { once } from 'node:events'
import { mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { createInterface } from 'node:readline'
import WebSocket from 'ws'
import type { Browser } from './browser'
import { endProgram, startProgram } from './program'

const withFingers = 'user_pref("dom.w3c_touch_events.enabled", 1);'

/** Starts Firefox. It listens to WebDriver's commands on a socket. */
export async function startFirefox(): Promise<Browser> {
  // One folder holds the profile, the sound server's home and its socket, so removing it clears up
  // after both programs.
  const folder = await mkdtemp(join(tmpdir(), 'firefox-'))
  // Firefox reads `user.js` when it starts, so the file must be written before that.
  await writeFile(join(folder, 'user.js'), withFingers)
  const speaker = join(folder, 'speaker')
  const sound = startSound(folder, speaker)
  // Port 0 lets the system pick a free one, so the real address has to be read from the piped
  // error output.
  const firefox = startProgram(
    'firefox-esr',
    ['--headless', '--no-remote', '--profile', folder, '--remote-debugging-port=0'],
    {
      env: { ...process.env, PULSE_SERVER: `unix:${speaker}` },
      stdio: ['ignore', 'ignore', 'pipe'],
    },
  )
  const send = await connect(`${await addressIn(firefox.stderr!)}/session`)
  // A session must exist before the tab can be created.
  await send('session.new', { capabilities: {} })
  const { context } = await send<{ context: string }>('browsingContext.create', { type: 'tab' })

  return {
    async open(url) {
      await send('browsingContext.navigate', { context, url, wait: 'complete' })
      // Where a page comes from another process, it has no focus yet.
      await send('browsingContext.activate', { context })
    },
    async run(expression) {
      const answer = await send<{
        result: { value: string }
        exceptionDetails?: { text: string }
      }>('script.evaluate', { expression, target: { context }, awaitPromise: false })
      // An exception in the page still counts as a successful command, so `send` doesn't reject
      // and it has to be thrown here.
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
      const method = 'browsingContext.captureScreenshot'
      const { data } = await send<{ data: string }>(method, { context })
      return Buffer.from(data, 'base64')
    },
    async close() {
      // Firefox ends before the sound server it plays to, and the folder goes last because both
      // work in it.
      await endProgram(firefox)
      await endProgram(sound)
      await rm(folder, { recursive: true, force: true, maxRetries: 5 })
    },
  }
}

/** A sound card that nobody hears. Without any, music never begins in Firefox. */
function startSound(folder: string, speaker: string) {
  const modules = [
    'module-null-sink',
    `module-native-protocol-unix auth-anonymous=1 socket=${speaker}`,
  ]
  // Staying in the foreground keeps the server a child that `endProgram` can end, and −1 keeps it
  // running while nobody is connected.
  const options = ['-n', '--daemonize=no', '--use-pid-file=no', '--exit-idle-time=-1']
  return startProgram('pulseaudio', [...options, ...modules.map((module) => `--load=${module}`)], {
    env: { ...process.env, HOME: folder, XDG_RUNTIME_DIR: folder },
    stdio: 'ignore',
  })
}

/**
 * Reads line by line until the address comes. If the output closes first, the loop ends and the
 * error below is thrown.
 */
async function addressIn(output: NodeJS.ReadableStream): Promise<string> {
  for await (const line of createInterface(output)) {
    const address = line.match(/WebDriver BiDi listening on (\S+)/)
    if (address) return address[1]
  }
  throw new Error('Firefox has ended before it listened.')
}

/** Opens a socket, and answers what sends a command over it and waits for its result. */
async function connect(address: string) {
  const socket = new WebSocket(address)
  await once(socket, 'open')
  let count = 0
  return <Result = void>(method: string, params: object): Promise<Result> => {
    // Answers can come in another order than the commands and between events, so each call waits
    // for its own number.
    const id = ++count
    socket.send(JSON.stringify({ id, method, params }))
    // The listener is added in the same turn as the sending, so no answer can slip by before it.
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
}
