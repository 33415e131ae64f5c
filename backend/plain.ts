import { createServer } from 'node:http'
import type { Server } from 'node:https'
import type { Socket } from 'node:net'

/** The first byte of everything that is encrypted. */
const HANDSHAKE = 22
const PATIENCE_MS = 60_000

const redirects = createServer(({ headers, url }, response) => {
  const address = `https://${headers.host}${url}`
  if (URL.canParse(address)) response.writeHead(307, { location: address, connection: 'close' })
  else response.writeHead(400, { connection: 'close' })
  response.end()
})

/**
 * An address typed without "https" leads to the same port, but in plain text. Answers such a
 * request with the right address.
 */
export function redirectPlainRequests(server: Server): Server {
  const encrypted = server.listeners('connection')
  server.removeAllListeners('connection')
  server.on('connection', (socket: Socket) => {
    const drop = () => socket.destroy()
    socket.on('error', drop)
    socket.setTimeout(PATIENCE_MS, drop)
    socket.once('readable', () => {
      const first: Buffer | null = socket.read()
      if (!first) return drop()
      socket.unshift(first)
      socket.off('timeout', drop).setTimeout(0)
      if (first[0] === HANDSHAKE) for (const take of encrypted) take.call(server, socket)
      else redirects.emit('connection', socket)
    })
  })
  return server
}
