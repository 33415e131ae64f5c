import { createPiece, firstPiece, type KiremoFile, pieceToFile } from '@tuvo/kiremo'
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../i18n'
import { useEditorStore } from '../../store/editor'
import { PieceViewer } from './PieceViewer'

const store = useEditorStore.getState
const ownPiece = createPiece({ title: 'Benim' })
const file = pieceToFile(firstPiece())

beforeAll(() => initI18n('tr'))
beforeEach(async () => {
  await store().initDraft()
  store().loadPiece(ownPiece)
})

test("shows a piece that can be played but not changed, then gives the child's own one back", async () => {
  const onPlay = vi.fn()
  const onEnd = vi.fn()
  const viewer = await render(<PieceViewer file={file} {...{ onPlay, onEnd }} />)
  await expect.element(page.getByRole('grid')).toHaveAttribute('aria-readonly', 'true')
  await page.getByRole('button', { name: 'Çal' }).click()
  expect(onPlay).toHaveBeenCalledOnce()
  await page.getByRole('button', { name: 'Dur' }).click()
  await page.getByRole('button', { name: 'Çal' }).click()
  await expect.poll(() => onEnd).toHaveBeenCalledOnce()
  await viewer.unmount()
  expect(store().piece).toBe(ownPiece)
})

test('says so when the file is no piece', async () => {
  await render(<PieceViewer file={{ ...file, format: 'song' } as unknown as KiremoFile} />)
  await expect.element(page.getByRole('alert')).toHaveTextContent('Parça dosyası okunamadı.')
  expect(store().piece).toBe(ownPiece)
})
