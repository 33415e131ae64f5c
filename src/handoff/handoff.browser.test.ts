import { createPiece, placeNote, saveSignature } from '@tuvo/kiremo'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { getPieceRecord } from '../db'
import { useEditorStore } from '../store/editor'
import { importHandoffRecord, openInKorvo, savePendingImport, usePendingImport } from '.'
import { openHandoffDb, putHandoff } from './database'
import { clipsText } from './fixture'
import type { HandoffRecord } from './record'

const pending = () => usePendingImport.getState().pending

async function leave(changes: Partial<HandoffRecord>): Promise<string> {
  const record = { id: 'left', createdAt: Date.now(), target: 'ravelo' as const, file: clipsText }
  await putHandoff({ ...record, ...changes })
  return record.id
}

async function countLeft(): Promise<number> {
  const db = await openHandoffDb()
  const count = await db.count('handoff')
  db.close()
  return count
}

beforeEach(() => usePendingImport.getState().setPending(null))
afterEach(() => {
  vi.unstubAllEnvs()
  vi.restoreAllMocks()
})

test.each([
  ['an old record', { createdAt: Date.now() - 400_000 }],
  ['a record for Korvo', { target: 'korvo' as const }],
  ['no clips', { file: '{}' }],
])('%s is taken away and not taken in', async (_, changes) => {
  expect(await importHandoffRecord(await leave(changes))).toBe(false)
  expect([pending(), await countLeft()]).toEqual([null, 0])
})

test('music from Korvo waits until it is kept, then opens as a saved piece', async () => {
  expect(await importHandoffRecord(await leave({}))).toBe(true)
  expect(pending()).toMatchObject({ stats: { imported: 1 }, suggestion: { scaleId: 'major' } })
  expect(await importHandoffRecord('left')).toBe(false)

  vi.spyOn(console, 'warn').mockReturnValue()
  const full = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new DOMException('Full', 'QuotaExceededError')
  })
  expect(await savePendingImport('Ezgi')).toBe(false)
  expect(pending()).not.toBeNull()
  full.mockRestore()

  expect(await savePendingImport('Ezgi')).toBe(true)
  const { piece, savedSig } = useEditorStore.getState()
  expect(piece).toMatchObject({ title: 'Ezgi', sections: { A: { melody: [{ p: 60 }] } } })
  expect(savedSig).toBe(saveSignature(piece))
  expect(await getPieceRecord(piece.id)).toMatchObject({ title: 'Ezgi' })
  expect(await savePendingImport('Ezgi')).toBe(false)
})

test('without an address for Korvo no window opens, and the piece leaves as a file', async () => {
  const open = vi.spyOn(window, 'open')
  const click = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue()
  expect((await openInKorvo()).status).toBe('downloaded')
  expect(click).toHaveBeenCalledOnce()
  expect(open).not.toHaveBeenCalled()
})

test('where no window may open, the piece leaves as a file and no record stays', async () => {
  vi.stubEnv('VITE_KORVO_ADDRESS', window.location.origin)
  const piece = placeNote(createPiece({ title: 'Eve/dönüş' }), { p: 60, step: 0, len: 1 })
  useEditorStore.getState().loadPiece(piece)
  const open = vi.spyOn(window, 'open').mockReturnValue(null)
  const click = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue()
  expect(await openInKorvo()).toEqual({ status: 'downloaded', fileName: 'Eve/dönüş.kiremo.json' })
  expect(open.mock.calls[0]![0]).toMatch(`${window.location.origin}?import=`)
  expect(click).toHaveBeenCalledOnce()
  expect(await countLeft()).toBe(0)
})
