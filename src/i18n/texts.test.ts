import { createInstance } from 'i18next'
import { describe, expect, it } from 'vitest'
import { libraryOptions } from './start'
import { loadTexts, type TextTree } from './texts'

const tr = { base: await loadTexts('tr', 'base'), bundles: await loadTexts('tr', 'bundles') }
const en = { base: await loadTexts('en', 'base'), bundles: await loadTexts('en', 'bundles') }

function leaves(tree: TextTree, path = ''): [key: string, text: string][] {
  return Object.entries(tree).flatMap(([name, value]) =>
    typeof value === 'string'
      ? [[path + name, value] as [string, string]]
      : leaves(value, `${path}${name}.`),
  )
}

function placeholders(text: string): string[] {
  return [...new Set(text.match(/\{\{[^}]*\}\}/g))].sort()
}

describe('the texts', () => {
  it('stand in both languages, with the same placeholders', () => {
    const english = new Map(leaves(en))
    const differing = leaves(tr).filter(([key, text]) => {
      const other = english.get(key)
      return other === undefined || `${placeholders(text)}` !== `${placeholders(other)}`
    })
    expect(differing).toEqual([])
    expect(english.size).toBe(leaves(tr).length)
  })

  it('choose the plural, and show values as they were typed', async () => {
    const library = createInstance()
    await library.init({
      ...libraryOptions,
      lng: 'en',
      resources: { en: { translation: { ...en.base, ...en.bundles } } },
    })
    expect(library.t('ek.reward.stars', { count: 1 })).toBe('1 star')
    expect(library.t('ek.reward.stars', { count: 0 })).toBe('0 stars')
    expect(library.t('games.duet.mergedTitle', { title: '<a> & $t(app.title)' })).toBe(
      '<a> & $t(app.title) + Zunu',
    )
  })
})
