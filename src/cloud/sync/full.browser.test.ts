import { firstPiece } from '@tuvo/kiremo'
import { openDB } from 'idb'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { getSetting, putSetting } from '../../db'
import { KEPT, keep, readKept, whenKept } from '../../drawer'
import { MEDIA_CACHE } from '../../offline/mediaCache'
import { useEditorStore } from '../../store/editor'
import { whenDraftSaved } from '../../store/editorDraft'
import { type CloudSession, cloudSessionStore } from '../session'
import { handOverTablet } from './tablet'

const editor = () => useEditorStore.getState()
const signIn = (child: string) => handOverTablet({ ownerId: child, userId: child }, 'signedOut')

/** Whether anything can still be given up for what is written. */
let isFull = false

beforeEach(() => {
  vi.spyOn(console, 'warn').mockReturnValue()
  const { put } = IDBObjectStore.prototype
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(function (
    this: IDBObjectStore,
    record,
  ) {
    if (isFull) throw new DOMException('', 'QuotaExceededError')
    return put.call(this, record)
  })
})

afterEach(() => vi.restoreAllMocks())

test('on a full device narration gives way to what a child makes', async () => {
  await (await caches.open(MEDIA_CACHE)).put('/a.mp3', new Response('a'))
  isFull = true
  const drop = CacheStorage.prototype.delete
  vi.spyOn(CacheStorage.prototype, 'delete').mockImplementation(function (
    this: CacheStorage,
    name,
  ) {
    isFull = false
    return drop.call(this, name)
  })
  expect(await putSetting('a', 1)).toBe(true)
  expect([await getSetting('a'), await caches.has(MEDIA_CACHE)]).toEqual([1, false])
})

test('a child that has signed in while there was no room keeps what it makes', async () => {
  isFull = true
  expect(await signIn('deniz')).toMatchObject({ isLasting: false })
  isFull = false
  keep(KEPT.tunes, ['d'])
  await handOverTablet(undefined, 'signedOut')
  await signIn('baris')
  expect(readKept(KEPT.tunes)).toBeUndefined()
  await signIn('deniz')
  expect(readKept(KEPT.tunes)).toEqual(['d'])
})

test('where nothing can be put away, the next child gets an empty tablet for its visit', async () => {
  await signIn('ayse')
  await editor().initDraft()
  editor().setTitle("Ayşe'nin")
  keep(KEPT.tunes, ['a'])
  await Promise.all([whenKept(), whenDraftSaved()])
  isFull = true
  expect(await signIn('ayse')).toMatchObject({ isLasting: true })

  for (const child of ['baris', 'cem']) {
    expect(await signIn(child)).toMatchObject({ isLasting: false })
    expect([editor().piece, readKept(KEPT.tunes)]).toEqual([firstPiece(), undefined])
    editor().setTitle(child)
    keep(KEPT.tunes, [child])
    expect(readKept(KEPT.tunes)).toEqual([child])
  }

  expect(localStorage.getItem(KEPT.tunes)).toBe('["a"]')
  const draft = await (await openDB('tuvo-ravelo')).get('draft', 'current')
  expect(draft.piece.title).toBe("Ayşe'nin")
})

test('on a tablet without room the session of the child before never comes back', async () => {
  const database = await openDB('tuvo-ravelo')
  const keptAfterSignIn = async (userId: string) => {
    await cloudSessionStore.save({ userId } as CloudSession)
    return (await database.get('settings', 'cloudSession'))?.value
  }
  await signIn('ayse')
  isFull = true
  await signIn('baris')
  isFull = false
  expect(await keptAfterSignIn('baris')).toEqual({ userId: 'baris' })
  isFull = true
  expect(await keptAfterSignIn('cem')).toBeUndefined()
})
