// Refuses an import that goes against the layers. A package imports only the packages listed for it
// below, by their names, and nothing of the application. Services know no screens, and screens
// don't know the path. Backend and application never know each other. A stylesheet asks for a
// screen's size by its name, and for nothing that the oldest browsers ignore.
import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join, relative, resolve } from 'node:path'
import { root } from './install.mjs'

const packages = {
  theory: [],
  kiremo: ['theory'],
  lessons: ['theory', 'kiremo'],
  notation: ['theory', 'kiremo'],
  dsp: ['theory', 'kiremo'],
  ui: [],
}
const platform = ['platform']
/** Each service knows only those before it. */
const services = [
  ...['address', 'tema', 'i18n', 'offline', 'db', 'drawer', 'audio', 'store', 'cloud', 'classroom'],
  ...['library', 'handoff', 'legacy'],
]
const lazyOnly = '@tuvo/notation/engrave'

function filesIn(folder, pattern) {
  return readdirSync(join(root, folder), { recursive: true })
    .filter((name) => pattern.test(name))
    .map((name) => join(folder, name))
}

const importPattern =
  /(?:^|\n)\s*(?:import|export)\s[^'"]*?from\s*'([^']+)'|(?:^|\n)\s*import\s*'([^']+)'|import\('([^']+)'\)/g

function importsOf(file) {
  const text = readFileSync(join(root, file), 'utf8')
  return [...text.matchAll(importPattern)].map((found) => ({
    name: found[1] ?? found[2] ?? found[3],
    isLazy: found[3] !== undefined,
    isTypeOnly: /^\s*import type\s/.test(found[0]),
  }))
}

/** The area of the tree a relative import leads to, such as "packages/theory" or "src/db". */
function areaOf(path) {
  return path.split('/').slice(0, 2).join('/')
}

function breachOf(file, { name, isLazy, isTypeOnly }) {
  const area = areaOf(file)
  const [top, part] = area.split('/')
  const own = name.match(/^@tuvo\/([a-z]+)/)?.[1]
  if (own && top === 'packages' && own !== part && !packages[part].includes(own))
    return `${part} may not use ${own}`
  if (name === lazyOnly && !isLazy && !isTypeOnly && !file.includes('.test.'))
    return `${lazyOnly} is only loaded lazily`
  if (!name.startsWith('.') || name.endsWith('/package.json')) return undefined
  const target = relative(root, resolve(root, dirname(file), name))
  const targetArea = areaOf(target)
  const targetPart = targetArea.split('/')[1]
  if (targetArea === area || target === 'package.json') return undefined
  if (target.startsWith('backend/') && top !== 'backend')
    return file.includes('.test.')
      ? undefined
      : 'the application reaches the backend only by requests'
  if (top === 'backend' && target.startsWith('src/'))
    return 'the backend never knows the application'
  if (top === 'packages') return 'a package knows other packages only by their names'
  if (target.startsWith('packages/')) return 'packages are imported by their names'
  const isScreen = !platform.includes(targetPart) && !services.includes(targetPart)
  if (platform.includes(part)) return 'the platform layer knows nothing above it'
  if (services.includes(part) && isScreen) return 'a service knows no screens'
  const isLater = services.indexOf(targetPart) > services.indexOf(part)
  if (services.includes(part) && isLater && !/\/test[A-Z]/.test(file))
    return `${part} may not use ${targetPart}`
  if (part === 'components' && targetPart === 'yol') return 'only the path knows the path'
  return undefined
}

/** Media conditions in pixels, which belong into the file of the named sizes. */
function namelessSizesIn(file) {
  const conditions = readFileSync(join(root, file), 'utf8').match(/^\s*@media[^{]*/gm) ?? []
  return conditions
    .filter((condition) => /(width|height|aspect-ratio)\s*:/.test(condition))
    .map((condition) => `${file}: '${condition.trim()}': use a name of screens.css`)
}

/** What the oldest browsers (see vite.config.ts) ignore without a word. */
function tooNewIn(file) {
  const sheet = readFileSync(join(root, file), 'utf8')
  const found = sheet.match(/^\s*aspect-ratio\s*:/gm) ?? []
  return found.map(() => `${file}: Safari 14 has no 'aspect-ratio'`)
}

/**
 * Classes that two stylesheets define. Both would hold at once, as a sheet stays after its screen.
 */
function sharedClassesIn(sheets) {
  const owners = new Map()
  return sheets.flatMap((file) => {
    const sheet = readFileSync(join(root, file), 'utf8')
    const shaped = new Set([...sheet.matchAll(/^(\.[\w-]+) \{/gm)].map((found) => found[1]))
    return [...shaped].flatMap((name) => {
      const owner = owners.get(name)
      owners.set(name, file)
      return owner ? [`${file}: '${name}' belongs to ${owner}`] : []
    })
  })
}

const folders = ['src', 'backend', ...Object.keys(packages).map((name) => `packages/${name}/src`)]
const files = folders.flatMap((folder) => filesIn(folder, /(?<!\.d)\.(ts|tsx)$/))
const sheets = folders.flatMap((folder) => filesIn(folder, /\.css$/))
const breaches = [
  ...files.flatMap((file) =>
    importsOf(file).flatMap((imported) => {
      const why = breachOf(file, imported)
      return why ? [`${file}: '${imported.name}': ${why}`] : []
    }),
  ),
  ...sheets.flatMap(namelessSizesIn),
  ...sheets.flatMap(tooNewIn),
  ...sharedClassesIn(sheets),
]
if (breaches.length > 0) {
  console.error(breaches.join('\n'))
  process.exitCode = 1
}
