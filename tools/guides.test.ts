import { existsSync, readFileSync } from 'node:fs'
import { describe, expect, it } from 'vitest'

type Texts = { [key: string]: string | Texts }

function valuesOf(texts: Texts): string[] {
  return Object.values(texts).flatMap((text) => (typeof text === 'string' ? text : valuesOf(text)))
}

const readTexts = (name: string): string[] =>
  valuesOf(JSON.parse(readFileSync(`src/i18n/texts/${name}.json`, 'utf8')))

describe.each([
  ['ogretmenler-icin', 'tr'],
  ['for-teachers', 'en'],
])('%s', (name, language) => {
  const guide = readFileSync(`docs/${name}.md`, 'utf8')
  const found = (pattern: RegExp) => [...guide.matchAll(pattern)].map(([, part]) => part!)

  it('names only what is on the screen under that name', () => {
    const texts = new Set([...readTexts(language), ...readTexts(`${language}.bundles`)])
    const names = found(/\*\*(.+?)\*\*/g)
    expect(names.length).toBeGreaterThan(20)
    expect(names.filter((text) => !texts.has(text))).toEqual([])
  })

  it('links only to places and pictures that exist', () => {
    const headings = found(/^#+ (.+)$/gm)
    const places = headings.map((heading) =>
      heading
        .toLowerCase()
        .replace(/[^\p{L}\p{M}\p{N} -]/gu, '')
        .replaceAll(' ', '-'),
    )
    const links = found(/(?:\]\(|src=")([^)"]+)/g).filter((link) => !link.startsWith('http'))
    const isThere = (link: string) =>
      link.startsWith('#') ? places.includes(link.slice(1)) : existsSync(`docs/${link}`)
    expect(links.length).toBeGreaterThan(20)
    expect(links.filter((link) => !isThere(link))).toEqual([])
  })
})
