// Writes the notices of every outside package and font that the app ships: npm run licenses
import { createHash } from 'node:crypto'
import { readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { root } from './install.mjs'

const read = (...path) => readFileSync(join(root, ...path), 'utf8')
const readJson = (...path) => JSON.parse(read(...path))

// These come as plain files, with their licence beside them.
const fontFolder = 'public/fonts'
const fonts = [
  {
    name: 'Andika',
    version: '6.101',
    author: 'SIL International',
    copyright: 'Copyright (c) 2004-2022 SIL International',
    repository: 'https://github.com/silnrsi/font-andika',
    file: 'OFL-Andika.txt',
  },
  {
    name: 'Fredoka',
    version: '2.001',
    author: 'The Fredoka Project Authors',
    copyright: 'Copyright 2016 The Fredoka Project Authors',
    repository: 'https://github.com/hafontia/Fredoka-One',
    file: 'OFL-Fredoka.txt',
  },
]

const texts = {}

/** Keeps a licence text once, and answers the id that all its packages share. */
function keepText(text) {
  const id = createHash('sha256').update(text).digest('hex').slice(0, 12)
  texts[id] = text
  return id
}

function copyrightOf(text) {
  return text.match(/^.*copyright (?:\(c\)|©|\d).*$/im)?.[0].replace(/[\s,]+$/, '') ?? null
}

function addressOf(repository) {
  const address = typeof repository === 'string' ? repository : repository?.url
  return (
    address
      ?.replace(/^git\+/, '')
      .replace(/^git:/, 'https:')
      .replace(/\.git$/, '') ?? null
  )
}

function licenceTexts(files) {
  return files.map(({ file, text }) => ({
    label: `${file} (as shipped in the package)`,
    id: keepText(text),
  }))
}

function noticeOf(name) {
  const folder = join('node_modules', name)
  const { version, license, author, repository, homepage } = readJson(folder, 'package.json')
  const files = readdirSync(join(root, folder)).filter((file) => /^licen[cs]e/i.test(file))
  const licences = files.map((file) => ({ file, text: read(folder, file) }))
  return {
    name,
    version,
    license,
    kind: license.startsWith('OFL') ? 'font' : 'code',
    origin: name.startsWith('workbox-') ? 'build' : 'bundle',
    copyright: licences.map(({ text }) => copyrightOf(text)).find(Boolean) ?? null,
    author: (typeof author === 'string' ? author : author?.name) ?? null,
    repository: addressOf(repository),
    homepage: homepage ?? null,
    texts: licenceTexts(licences),
  }
}

function fontNoticeOf({ file, ...font }) {
  return {
    ...font,
    license: 'OFL-1.1',
    kind: 'font',
    origin: 'bundle',
    homepage: null,
    texts: licenceTexts([{ file, text: read(fontFolder, file) }]),
  }
}

/** The packages that the app's own dependencies bring; what only builds or tests it stays out. */
function shippedPackages() {
  const { packages } = readJson('package-lock.json')
  return Object.entries(packages)
    .filter(([path, entry]) => /^node_modules\/(@[^/]+\/)?[^/]+$/.test(path) && !entry.link)
    .filter(([, { dev, devOptional, optional }]) => !dev && !devOptional && !optional)
    .map(([path]) => path.replace('node_modules/', ''))
}

const notices = [...shippedPackages().map(noticeOf), ...fonts.map(fontNoticeOf)]
const record = {
  packages: notices.sort((a, b) => (a.name < b.name ? -1 : 1)),
  texts,
}
writeFileSync(
  join(root, 'src/licenses.generated.ts'),
  `// Written by "npm run licenses".
import type { NoticesRecord } from './components/licenses/notices'

export const notices: NoticesRecord = ${JSON.stringify(record, null, 2)}
`,
)
