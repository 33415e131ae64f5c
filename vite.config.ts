import react from '@vitejs/plugin-react'
import { defineConfig, loadEnv, type Plugin, type Rolldown } from 'vite'
import { VitePWA } from 'vite-plugin-pwa'
import { parseCloudConfig } from './src/cloud/config.ts'

// The tablets that schools have: nothing newer than these browsers may be needed. Every iPad that
// has Safari 14 can take iPadOS 14.5, which has 14.1. Phones need styles that no desktop's Safari has.
const oldestBrowsers = ['chrome90', 'safari14.1', 'ios14.5']

/**
 * A slow network answers few files at a time: what the first screen needs is one, and so is what many
 * others share, in layers that only need those above them. The looks of what games are made of belong
 * together: a game may use any of them.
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

/** The names of all who share a piece would only make the start file longer. */
const shortName = (name = '') => (name.startsWith('shared~') ? 'shared' : '[name]')

/** Files that need each other in a circle run in the wrong order, and a screen stays empty. */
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

/** Most of the start file runs at once: browsers that can compile it whole while it arrives. */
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
 * Chooses day or night before anything is painted. It holds up what stands behind it in the page,
 * so it comes after the program's own files.
 */
const lookBeforeFirstPicture: Plugin = {
  name: 'look-before-first-picture',
  transformIndexHtml: {
    order: 'post',
    handler: () => [{ tag: 'script', attrs: { src: '/tema-boot.js' }, injectTo: 'head' }],
  },
}

const { VITE_CLOUD_URL, VITE_CLOUD_KEY } = loadEnv('production', import.meta.dirname)

/** Where the backend answers. Its sockets are named even at the page's own address: older browsers
 * don't count them as 'self'. */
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
  // The page's policy allows no fonts or scripts written into other files.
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
  // Named screen sizes are turned into plain conditions, while working as in the build.
  css: { transformer: 'lightningcss', lightningcss: { drafts: { customMedia: true } } },
  server: { host: '127.0.0.1' },
})
