import {
  firstPiece,
  placeNote,
  serializePieceJson,
  utf8Encode,
  writeMidiFile,
  writeZip,
} from '@tuvo/kiremo'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { deleteLibraryPiece, listLibraryPieces } from '.'
import { importPieceFile, midiTitleFromFileName } from './importFile'

const choice = { scaleId: 'major', tonic: 60 }
const song = utf8Encode(serializePieceJson({ ...firstPiece(), title: 'Ezgi' }))

beforeEach(async () => {
  for (const { id } of await listLibraryPieces()) await deleteLibraryPiece(id)
})
afterEach(() => vi.restoreAllMocks())

test('a file becomes a piece of its own each time, whatever it is called', async () => {
  const withMark = Uint8Array.of(0xef, 0xbb, 0xbf, ...song)
  expect(await importPieceFile(withMark, 'a.txt', choice)).toEqual({
    ok: true,
    kind: 'json',
    title: 'Ezgi',
    skipped: 0,
  })
  const midi = writeMidiFile(firstPiece()).bytes
  expect(await importPieceFile(midi, 'Halay.mid', choice)).toMatchObject({
    kind: 'midi',
    title: 'Halay',
    stats: { imported: 6 },
  })
  const entries = ['a', 'b'].map((name) => ({ name: `${name}.kiremo.json`, data: song }))
  const archive = writeZip([...entries, { name: 'c.kiremo.json', data: utf8Encode('{') }])
  expect(await importPieceFile(archive, 'x', choice)).toEqual({
    ok: true,
    kind: 'zip',
    count: 2,
    failedNames: ['c.kiremo.json'],
    skipped: 0,
  })
  const titles = (await listLibraryPieces()).map(({ title }) => title)
  expect(titles.sort()).toEqual(['Ezgi', 'Ezgi', 'Ezgi', 'Halay'])
})

test('stones beside the scale stay behind, and are counted', async () => {
  const free = placeNote({ ...firstPiece(), level: 'tamkoma' }, { p: 61, step: 0, len: 1 })
  const file = utf8Encode(serializePieceJson(free))
  const skipped = 1
  expect(await importPieceFile(file, 'a', choice)).toMatchObject({ kind: 'json', skipped })
  const archive = writeZip([{ name: 'a.kiremo.json', data: file }])
  expect(await importPieceFile(archive, 'a', choice)).toMatchObject({ kind: 'zip', skipped })
})

test('a full device is told as it is', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  expect(await importPieceFile(song, 'a', choice)).toEqual({
    ok: false,
    error: { kind: 'storage' },
  })
})

test('a bundle of broken files tells the fault of the first', async () => {
  const archive = writeZip([{ name: 'a.kiremo.json', data: utf8Encode('{}') }])
  expect(await importPieceFile(archive, 'x', choice)).toMatchObject({
    error: { kind: 'not-kiremo' },
  })
  expect(midiTitleFromFileName('.mid')).toBe('MIDI')
})
