/*
 * Runs WebKit's driver on a virtual screen and steers it by WebDriver's HTTP commands. The screen
 * has to tell its number before the driver can start on it, and the driver has to answer before a
 * session can be opened. `send` unpacks each answer or throws its error, and the browser's methods
 * build on it with the session's path.
 */
import { once } from 'node:events'
import { freePort } from '../freePort'
import type { Browser } from './browser'
import { endProgram, startProgram } from './program'

const PATIENCE_MS = 60_000

/** Starts the engine of Safari in a small browser of its own, on a screen that nobody sees. */
export async function startWebkit(): Promise<Browser> {
  // Xvfb picks a free display itself and writes its number to descriptor 3, the fourth entry of
  // `stdio`.
  const screen = startProgram('Xvfb', ['-displayfd', '3', '-screen', '0', '1600x1200x24'], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
  })
  // The number comes with a line break: "99\n" becomes the display ":99" below.
  const [display] = await once(screen.stdio[3]!, 'data')
  const port = await freePort()
  // It speaks the language of the system; this one is English.
  const env = { ...process.env, DISPLAY: `:${String(display).trim()}`, LC_ALL: 'C' }
  const driver = startProgram('WebKitWebDriver', [`--port=${port}`], { env, stdio: 'ignore' })

  const send = async <Answer>(method: string, path: string, body?: object): Promise<Answer> => {
    const response = await fetch(`http://127.0.0.1:${port}/session${path}`, {
      method,
      body: body && JSON.stringify(body),
    })
    // WebDriver puts results and errors alike under `value`, so it is unpacked before the status
    // is checked.
    const { value } = await response.json()
    if (!response.ok) throw new Error(`${path}: ${value.message}`)
    return value
  }
  await untilListening(port)
  const { sessionId } = await send<{ sessionId: string }>('POST', '', { capabilities: {} })
  const page = `/${sessionId}`

  // The driver runs the script as the body of a function, so without `return` no value would come
  // back.
  const run = (expression: string) =>
    send<string>('POST', `${page}/execute/sync`, { script: `return ${expression}`, args: [] })
  return {
    async open(url) {
      await send('POST', `${page}/url`, { url })
    },
    run,
    async act(actions) {
      await send('POST', `${page}/actions`, { actions })
    },
    async resize(width, height) {
      const rect = `${page}/window/rect`
      const window = await send<{ width: number; height: number }>('GET', rect)
      const [innerWidth, innerHeight] = JSON.parse(
        await run('JSON.stringify([innerWidth, innerHeight])'),
      )
      // WebDriver sizes the whole window, so its bars are added. With a window of 1000 × 800
      // around a page of 980 × 700, asking for 1024 × 768 sets 1044 × 868.
      await send('POST', rect, {
        width: width + window.width - innerWidth,
        height: height + window.height - innerHeight,
      })
    },
    async picture() {
      return Buffer.from(await send<string>('GET', `${page}/screenshot`), 'base64')
    },
    async close() {
      // The session is closed while the driver can still answer; the screen goes last, since the
      // browser draws on it.
      await send('DELETE', page)
      await endProgram(driver)
      await endProgram(screen)
    },
  }
}

async function untilListening(port: number): Promise<void> {
  for (const start = Date.now(); Date.now() - start < PATIENCE_MS; ) {
    // Any answer will do, even an error status; just a failed connection leads to another try.
    const answer = await fetch(`http://127.0.0.1:${port}/status`).catch(() => undefined)
    if (answer) return
    await new Promise((resolve) => setTimeout(resolve, 50))
  }
  throw new Error('WebKitWebDriver does not answer.')
}
