import { createReadStream, existsSync, statSync } from 'node:fs'
import { createServer } from 'node:http'
import { extname, join, posix, sep } from 'node:path'
import { pipeline } from 'node:stream'
import { fileURLToPath } from 'node:url'
import { createGzip } from 'node:zlib'
import { root } from './install.mjs'

const types = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.webmanifest': 'application/manifest+json; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.webp': 'image/webp',
  '.ico': 'image/x-icon',
  '.woff2': 'font/woff2',
  '.mp3': 'audio/mpeg',
  '.mp4': 'video/mp4',
  '.txt': 'text/plain; charset=utf-8',
}
const compressible = /text|javascript|json|svg/

/**
 * How long a browser may keep a file. In a gap of the network, tablets without the offline app need
 * the pictures and voices that they have kept.
 */
function keepingOf(file, type) {
  if (file.includes(`${sep}assets${sep}`)) return 'public, max-age=31536000, immutable'
  return /^(image|font|audio)/.test(type) ? 'public, max-age=86400' : 'no-cache'
}

/**
 * The file that answers a request: the page for the site itself, nothing for a missing file or for
 * the notes that a build leaves in hidden folders.
 */
function fileFor(folder, url) {
  let path
  try {
    path = posix.normalize(decodeURIComponent(new URL(url, 'http://site').pathname))
  } catch {
    return undefined
  }
  // To Windows the other slash leads out of the folder, too.
  if (path.includes('/.') || path.includes('\\')) return undefined
  const file = join(folder, path.endsWith('/') ? `${path}index.html` : path)
  return existsSync(file) && statSync(file).isFile() ? file : undefined
}

/** Answers a request with a file of the folder, or with 404. */
export function answerFile(folder, request, response) {
  const file = fileFor(folder, request.url)
  if (!file) {
    response.writeHead(404, { 'content-type': types['.txt'] }).end('404')
    return
  }
  const type = types[extname(file)] ?? 'application/octet-stream'
  const headers = {
    'content-type': type,
    'cache-control': keepingOf(file, type),
    'x-content-type-options': 'nosniff',
    // The page's own policy can't say this: no other site may show it as a part of itself.
    'content-security-policy': "frame-ancestors 'none'",
  }
  const zip = compressible.test(type) && /\bgzip\b/.test(request.headers['accept-encoding'] ?? '')
  if (zip) headers['content-encoding'] = 'gzip'
  else headers['content-length'] = statSync(file).size
  response.writeHead(200, headers)
  if (request.method === 'HEAD') {
    response.end()
    return
  }
  // Closes the file also when the browser goes away, and outlives one that can't be read.
  pipeline([createReadStream(file), ...(zip ? [createGzip()] : []), response], () => {})
}

/** Serves the built app on this machine and answers its address. */
export function serve(port, folder = join(root, 'dist')) {
  const server = createServer((request, response) => answerFile(folder, request, response))
  return new Promise((resolve, reject) => {
    server.once('error', reject)
    server.listen(port, '127.0.0.1', () => resolve(`http://127.0.0.1:${server.address().port}/`))
  })
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  const [port = '4173', folder] = process.argv.slice(2)
  console.log(await serve(Number(port), folder))
}
