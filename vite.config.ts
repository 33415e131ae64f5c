import react from '@vitejs/plugin-react'
import { defineConfig, loadEnv, type Plugin, type Rolldown } from 'vite'
import { VitePWA } from 'vite-plugin-pwa'
import { parseCloudConfig } from './src/cloud/config.ts'

// Schools have old tablets, so the app must run in these browsers. Every iPad with Safari 14 can be
// updated to iPadOS 14.5, which has Safari 14.1. "ios" is named too, since Safari on phones needs
// some styles that Safari on a desktop doesn't.
const oldestBrowsers = ['chrome90', 'safari14.1', 'ios14.5']

/**
 * On a slow network, few large files load faster than many small ones. One file holds all that the
 * first screen needs. Code that many screens share is in a few more files, each of which only needs
 * those listed above it. The styles of the games' shared pieces are one file, as a game may use any
 * of them.
 */
const fewFiles: Rolldown.CodeSplittingGroup[] = [
  { name: 'start', tags: ['$initial'] },
  { name: 'kit', test: /yol\/kit\/.*\.css$/ },
  {
    name: 'look',
    test: /ui\/src\/(?!drawing)|theory\/src\/(?!zod)|src\/(platform|i18n|components\/(shell|stone))/,
    minShareCount: 4,
  },
  {
    name: 'music',
    test: /node_modules|packages\/(?!lessons|ui)|src\/(audio|store|components)/,
    minShareCount: 7,
  },
  { name: 'rules', test: /packages\/lessons/, minShareCount: 4 },
  { name: 'games', test: /src\/yol|drawing/, minShareCount: 8 },
  { name: 'shared', minShareCount: 2, entriesAware: true },
]

/**
 * By default, a shared file is named after all that share it: such long names fill the start file.
 */
const shortName = (name = '') => (name.startsWith('shared~') ? 'shared' : '[name]')

/**
 * Stops the build when files import each other in a circle. They would run in the wrong order, and
 * a screen would stay empty.
 */
const noCircles: Plugin = {
  name: 'no-circles',
  generateBundle(_, files) {
    const seen = new Set<string>()
    const follow = (name: string, way: string[]) => {
      if (way.includes(name)) this.error(`${way.join(', ')} need each other`)
      const file = files[name]
      if (seen.has(name) || file?.type !== 'chunk') return
      for (const needed of file.imports) follow(needed, [...way, name])
      seen.add(name)
    }
    for (const name of Object.keys(files)) follow(name, [])
  },
}

/**
 * Tells browsers to compile the whole start file while it is still loading, since most of it runs
 * right away. Browsers that don't know this comment ignore it.
 */
const compileAtOnce: Plugin = {
  name: 'compile-at-once',
  generateBundle: {
    order: 'post',
    handler(_, files) {
      for (const file of Object.values(files))
        if (file.type === 'chunk' && file.isEntry)
          file.code = `//# allFunctionsCalledOnLoad\n${file.code}`
    },
  },
}

/** What the page may load, and from where. The development server needs more freedom. */
function pagePolicy(backend: string[]): Plugin {
  const policy = [
    "default-src 'self'",
    "img-src 'self' data:",
    "media-src 'self' blob: data:",
    ["connect-src 'self'", ...backend].join(' '),
    "object-src 'none'",
    "base-uri 'none'",
    "form-action 'none'",
  ].join('; ')
  return {
    name: 'page-policy',
    apply: 'build',
    transformIndexHtml: () => [
      {
        tag: 'meta',
        attrs: { 'http-equiv': 'Content-Security-Policy', content: policy },
        injectTo: 'head-prepend',
      },
    ],
  }
}

/**
 * Chooses day or night before anything is painted. The page waits for this script, so it comes
 * after the tags of the app's own files: those load in the meantime.
 */
const lookBeforeFirstPicture: Plugin = {
  name: 'look-before-first-picture',
  transformIndexHtml: {
    order: 'post',
    handler: () => [{ tag: 'script', attrs: { src: '/tema-boot.js' }, injectTo: 'head' }],
  },
}

const { VITE_CLOUD_URL, VITE_CLOUD_KEY } = loadEnv('production', import.meta.dirname)

/**
 * The addresses of the backend, for the page's policy. Older browsers don't count web sockets as
 * 'self', so these are listed even when the backend has the page's own address.
 */
function backendAddresses(): string[] {
  const url = parseCloudConfig(VITE_CLOUD_URL, VITE_CLOUD_KEY)?.url
  if (url) return [url, url.replace(/^http/, 'ws')]
  return process.env.RAVELO_SOCKETS?.split(' ') ?? []
}

export default defineConfig({
  plugins: [
    react(),
    pagePolicy(backendAddresses()),
    lookBeforeFirstPicture,
    noCircles,
    compileAtOnce,
    VitePWA({
      strategies: 'injectManifest',
      srcDir: 'src/offline',
      filename: 'worker.ts',
      injectRegister: false,
      manifest: false,
      injectManifest: {
        rollupFormat: 'iife',
        globPatterns: [
          'index.html',
          'tema-boot.js',
          'manifest.webmanifest',
          '*.{svg,webp}',
          'icons/*.png',
          'zunu3d/*',
          'assets/**/*.{js,css,woff2,svg}',
          'fonts/**/*.woff2',
          'packs/**/*.{json,mp3}',
        ],
        dontCacheBustURLsMatching: /^assets\//,
        maximumFileSizeToCacheInBytes: 5_000_000,
      },
    }),
  ],
  // The page's policy forbids fonts and scripts that are embedded in other files.
  build: {
    target: oldestBrowsers,
    cssTarget: oldestBrowsers,
    manifest: true,
    assetsInlineLimit: 0,
    rolldownOptions: {
      output: {
        codeSplitting: { groups: fewFiles },
        chunkFileNames: ({ name }) => `assets/${shortName(name)}-[hash].js`,
        assetFileNames: ({ names }) => `assets/${shortName(names[0])}-[hash][extname]`,
      },
    },
  },
  // Turns the named screen sizes (@custom-media) into plain conditions, in development too.
  css: { transformer: 'lightningcss', lightningcss: { drafts: { customMedia: true } } },
  server: { host: '127.0.0.1' },
})
