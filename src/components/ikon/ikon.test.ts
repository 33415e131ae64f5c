import { createElement } from 'react'
import { renderToStaticMarkup } from 'react-dom/server'
import { expect, it } from 'vitest'
import { IkonOynat, iconKeyFor } from '.'

it.each([
  ['▶', 'draw', 'oynat'],
  ['▶\u{fe0f}', 'draw', 'oynat'],
  ['👨\u{200d}👩\u{200d}👧', 'draw', 'veli'],
  ['🎚', 'tempo', 'ritim'],
  [undefined, 'jigsaw', 'kur'],
  [undefined, 'chat', 'nota'],
  ['', undefined, 'nota'],
] as const)('the glyph %s of a %s step becomes the icon %s', (glyph, kind, key) => {
  expect(iconKeyFor(glyph, kind)).toBe(key)
})

it('is announced with its title, and ignored without one', () => {
  const named = renderToStaticMarkup(createElement(IkonOynat, { title: 'Çal' }))
  const [, label] = named.match(/role="img" aria-labelledby="([^"]+)"/) ?? []
  expect(named).toContain(`<title id="${label}">Çal</title>`)
  expect(renderToStaticMarkup(createElement(IkonOynat))).toContain('aria-hidden="true"')
})
