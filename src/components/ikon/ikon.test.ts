import { createElement } from 'react'
import { renderToStaticMarkup } from 'react-dom/server'
import { expect, it } from 'vitest'
import { IkonOynat } from '.'

it('is announced with its title, and ignored without one', () => {
  const named = renderToStaticMarkup(createElement(IkonOynat, { title: 'Çal' }))
  const [, label] = named.match(/role="img" aria-labelledby="([^"]+)"/) ?? []
  expect(named).toContain(`<title id="${label}">Çal</title>`)
  expect(renderToStaticMarkup(createElement(IkonOynat))).toContain('aria-hidden="true"')
})
