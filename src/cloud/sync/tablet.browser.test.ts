import { buildLibraryRecord, firstPiece } from '@tuvo/kiremo'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { deleteRecord, getSetting, listPieceRecords, putRecord, putSetting } from '../../db'
import { KEPT, keep, keepText, readKept } from '../../drawer'
import { useEditorStore } from '../../store/editor'
import { handOverTablet } from './tablet'

const editor = () => useEditorStore.getState()
const signIn = (child: string) => handOverTablet({ ownerId: child, userId: child }, 'signedOut')

beforeEach(async () => {
  await signIn('ayse')
  await editor().initDraft()
  editor().setTitle("Ayşe'nin")
  keep(KEPT.tunes, ['a'])
})
afterEach(() => vi.restoreAllMocks())

test('the next child finds an editor of its own, which sounds as the last one set it', async () => {
  editor().setVolume(0.5)
  await signIn('baris')
  expect(editor()).toMatchObject({ piece: firstPiece(), volume: 0.5, canUndo: false })
  expect(readKept(KEPT.tunes)).toBeUndefined()

  useEditorStore.setState(useEditorStore.getInitialState(), true)
  await signIn('ayse')
  expect(editor()).toMatchObject({ piece: { title: "Ayşe'nin" }, volume: 0.5 })
  expect(readKept(KEPT.tunes)).toEqual(['a'])
})

test('what is made before the next start stays with the child whose sign-in has ended', async () => {
  await handOverTablet(undefined, 'ended')
  keep(KEPT.tunes, ['a', 'still hers'])
  await handOverTablet(undefined, 'gone')
  keep(KEPT.tunes, ['a', 'still hers', 'at home'])
  // If a mere start changed this, two windows would make each other reload for ever.
  const turn = localStorage.getItem('ravelo.drawer.turn')
  await handOverTablet(undefined, 'gone')
  expect(localStorage.getItem('ravelo.drawer.turn')).toBe(turn)
  keep(KEPT.tunes, ['a', 'still hers', 'at home', 'his'])
  await signIn('baris')
  expect(readKept(KEPT.tunes)).toEqual(['his'])
  await signIn('ayse')
  expect(readKept(KEPT.tunes)).toEqual(['a', 'still hers', 'at home'])
})

test('who comes back after its sign-in has ended finds its newest work open', async () => {
  const lesson = `${KEPT.lessonPiece}h03`
  const inLesson = (title: string) => ({ v: 1, chain: 'h03', piece: { ...firstPiece(), title } })
  keep(lesson, inLesson('Ders'))
  await handOverTablet(undefined, 'ended')
  editor().setTitle("Ayşe'nin yenisi")
  keep(lesson, inLesson('Ders, devam'))
  await signIn('ayse')
  expect(editor().piece.title).toBe("Ayşe'nin yenisi")
  expect(readKept(lesson)).toEqual(inLesson('Ders, devam'))
  const titles = ((await listPieceRecords()) as { title: string }[]).map(({ title }) => title)
  expect(titles.sort()).toEqual(["Ayşe'nin", 'Ders'])
})

test('what a child saves after its sign-in has ended waits to be sent once it is back', async () => {
  await handOverTablet(undefined, 'ended')
  await putRecord('pieces', buildLibraryRecord({ ...firstPiece(), id: 'late' }, 0))
  await signIn('baris')
  await signIn('ayse')
  const late = expect.objectContaining({ pieceId: 'late', op: 'put' })
  expect(await getSetting('syncState:ayse')).toMatchObject({
    queue: expect.arrayContaining([late]),
  })
})

test('a piece that moved aside for one which is gone again has its own id back', async () => {
  await signIn('cem')
  const song = buildLibraryRecord({ ...firstPiece(), id: 'ders-h03' }, 0)
  await putRecord('pieces', song)
  await handOverTablet(undefined, 'ended')
  await putRecord('pieces', { ...song, id: 'aside' })
  await putSetting('stagePlayed', ['aside'])
  await deleteRecord('pieces', song.id)
  await signIn('cem')
  expect(await listPieceRecords()).toEqual([song])
  expect(await getSetting('stagePlayed')).toEqual([song.id])
  // The backend has it already.
  expect(await getSetting('syncState:cem')).toMatchObject({ queue: [] })
})

test.each(['at the next start', 'when the next child comes'])(
  'what a child has made whose sign-in could not be noted is put aside %s',
  async (when) => {
    await deleteRecord('settings', 'drawerHolder')
    keepText(KEPT.owner, 'deniz')
    keep(KEPT.tunes, [when])
    if (when === 'at the next start') await handOverTablet(undefined, 'gone')
    await signIn('baris')
    expect(readKept(KEPT.tunes)).not.toEqual([when])
    await signIn('deniz')
    expect(readKept(KEPT.tunes)).toEqual([when])
  },
)
