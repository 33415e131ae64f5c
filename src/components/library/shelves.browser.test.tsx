import { createPiece } from '@tuvo/kiremo'
import { beforeAll, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { savePieceRecord } from '../../db'
import { initI18n } from '../../i18n'
import LibraryPage from './LibraryPage'
import NotebookPage from './NotebookPage'

const MANY = 40

beforeAll(async () => {
  await initI18n('tr')
  for (let n = 1; n <= MANY; n++) await savePieceRecord(createPiece({ id: `${n}`, title: `${n}` }))
})

test.each([
  ['library', LibraryPage],
  ['notebook', NotebookPage],
])('a full %s shows its first pieces before it draws the others', async (_, Page) => {
  const shelf = document.createElement('div')
  const seen = new Set([0])
  const rows = () => shelf.querySelectorAll('.piece-row').length
  new MutationObserver(() => seen.add(rows())).observe(shelf, { childList: true, subtree: true })
  await render(<Page />, { container: document.body.appendChild(shelf) })
  await expect.poll(rows).toBe(MANY)
  expect([...seen]).toEqual([0, 12, MANY])
})
