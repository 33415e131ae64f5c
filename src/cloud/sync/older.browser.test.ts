import { buildLibraryRecord, createPiece, placeNote } from '@tuvo/kiremo'
import { beforeEach, expect, test } from 'vitest'
import {
  getSetting,
  listPieceRecords,
  putRecord,
  putSetting,
  readSettings,
  removeSetting,
} from '../../db'
import { KEPT, readKept } from '../../drawer'
import { bringOlderTablet } from './older'
import { EMPTY_SYNC_STATE } from './state'
import { handOverTablet } from './tablet'

const record = (id: string, title: string) =>
  buildLibraryRecord(placeNote(createPiece({ id, title }), { p: 60, step: 0, len: 1 }), 1)

const stateOf = (...ids: string[]) => ({
  ...EMPTY_SYNC_STATE,
  meta: Object.fromEntries(ids.map((id) => [id, 1])),
})

const path = (completed: number[]) => ({ v: 1, completed, unlockAll: false, homeworkPending: [] })

const titles = async () =>
  ((await listPieceRecords()) as { title: string }[]).map(({ title }) => title).sort()

async function signIn(ownerId: string): Promise<void> {
  await handOverTablet({ ownerId, userId: `new ${ownerId}` }, 'signedOut')
}

/** Ayşe was there first, then Barış, then a teacher; Barış has walked the path last. */
beforeEach(async () => {
  const pieces = [
    record('a1', "Ayşe'nin"),
    record('ders-h04', "Barış'ın dersi"),
    record('t1', 'Öğretmenin'),
    record('x', 'Kimsenin'),
  ]
  await removeSetting('drawerHolder')
  for (const piece of pieces) await putRecord('pieces', piece)
  await putSetting('syncAccount:ayse', 'user-a')
  await putSetting('syncAccount:baris', 'user-b')
  await putSetting('syncState:user-a', stateOf('a1', 'ders-h04'))
  await putSetting('syncState:user-b', stateOf('ders-h04'))
  await putSetting('syncState:user-t', stateOf('t1'))
  await putSetting('syncAside:ayse', { 'ders-h04': record('ders-h04', "Ayşe'nin dersi") })
  localStorage.setItem(KEPT.owner, 'baris')
  localStorage.setItem(KEPT.progress, JSON.stringify(path([1, 2, 3])))
  const steps = { [`${KEPT.steps}2`]: '[0,1]' }
  const aside = { completed: [1], pending: [], doneQueue: [], begun: steps }
  localStorage.setItem('ravelo.yol.aside.ayse', JSON.stringify(aside))
})

test('everybody who used an older tablet finds what was theirs', async () => {
  await bringOlderTablet()
  expect(await titles()).toEqual(["Barış'ın dersi", 'Kimsenin'])
  expect(readKept(KEPT.progress)).toEqual(path([1, 2, 3]))

  await signIn('ayse')
  expect(await titles()).toEqual(["Ayşe'nin", "Ayşe'nin dersi"])
  expect(readKept(KEPT.progress)).toEqual(path([1]))
  expect(readKept(`${KEPT.steps}2`)).toEqual([0, 1])
  expect(await getSetting('syncState:new ayse')).toMatchObject({ meta: { a1: 1, 'ders-h04': 1 } })

  await signIn('user-t')
  expect(await titles()).toEqual(['Öğretmenin'])
  await signIn('baris')
  expect(await titles()).toEqual(["Barış'ın dersi", 'Kimsenin'])
  expect(readKept(KEPT.progress)).toEqual(path([1, 2, 3]))
  const old = (await readSettings('sync'))!.map(({ id }) => id)
  expect(old).toEqual(['syncState:new baris'])
  expect(localStorage.getItem('ravelo.yol.aside.ayse')).toBeNull()
})

test('whoever signs in before the tablet was brought along finds no other child’s things', async () => {
  await handOverTablet({ ownerId: 'ayse', userId: 'new ayse' }, 'signedOut', bringOlderTablet)
  expect(await titles()).toEqual(["Ayşe'nin", "Ayşe'nin dersi"])
})

test('two windows that open at once bring the tablet along once', async () => {
  await putSetting('syncHolder', { ownerId: 'baris', userId: 'user-b' })
  await Promise.all([bringOlderTablet(), bringOlderTablet()])
  expect(await titles()).toEqual(["Barış'ın dersi", 'Kimsenin'])
  expect(await getSetting('drawerHolder')).toEqual({ ownerId: 'baris', userId: 'user-b' })
})

test('a lesson’s piece belongs to the child who wrote over it last', async () => {
  await removeSetting('syncAside:ayse')
  const meta = { a1: 1, 'ders-h04': 3 }
  await putSetting('syncState:user-a', { ...EMPTY_SYNC_STATE, meta })
  await putSetting('syncState:user-b', { ...EMPTY_SYNC_STATE, meta: { 'ders-h04': 7 } })
  await putSetting('syncHolder', { ownerId: 'user-t', userId: 'user-t' })
  await bringOlderTablet()
  await signIn('ayse')
  expect(await titles()).toEqual(["Ayşe'nin"])
  expect(await getSetting('syncState:new ayse')).toMatchObject({ meta })
  await signIn('baris')
  expect(await titles()).toEqual(["Barış'ın dersi"])
})

test('the child that was signed in during the update stays where it was', async () => {
  await putSetting('syncHolder', { ownerId: 'baris', userId: 'user-b' })
  await putSetting('syncEarly', [{ pieceId: 'x', op: 'put' }])
  await bringOlderTablet()
  expect(await getSetting('drawerHolder')).toEqual({ ownerId: 'baris', userId: 'user-b' })
  expect(await getSetting('syncState:user-b')).toMatchObject({ queue: [{ pieceId: 'x' }] })
})
