import { createPiece, newPieceId, placeNote } from '@tuvo/kiremo'
import { beforeAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { listLibraryPieces, savePieceAs } from '../../../library'
import DuetPage from './DuetPage'

beforeAll(() => initI18n('tr'))

test('a piece with the longest title can be joined with its answer', async () => {
  const title = 'Çok uzun adlı bir parça '.repeat(3).slice(0, 60)
  const piece = placeNote(createPiece({ title }), { p: 64, step: 0, len: 2 })
  await savePieceAs(piece, newPieceId(), title)
  await render(<DuetPage />)
  await page.getByTestId('duet-piece').click()
  await page.getByTestId('duet-merge').click()
  await expect.element(page.getByText(/^Kaydedildi/)).toBeVisible()
  const joined = (await listLibraryPieces()).find((saved) => saved.title.endsWith(' + Zunu'))
  expect(joined).toMatchObject({ title: `${title.slice(0, 53)} + Zunu`, noteCount: 2 })
})

test('a piece that has no note of its scale gets no answer', async () => {
  const piece = placeNote(createPiece({ title: 'Siyah tuşlar' }), { p: 61, step: 0, len: 2 })
  await savePieceAs(piece, newPieceId(), piece.title)
  await render(<DuetPage />)
  await page.getByRole('button', { name: piece.title }).click()
  await expect.element(page.getByText(/^Bu parça düete uygun değil/)).toBeVisible()
  await expect.element(page.getByTestId('duet-merge')).not.toBeInTheDocument()
})
