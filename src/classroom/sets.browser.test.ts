import { buildDictationSet, type DictationQuestion } from '@tuvo/kiremo'
import { beforeEach, expect, test, vi } from 'vitest'
import { deleteSetRecord, listSetRecords, putSetRecord, type SetRecord } from '../db'
import { createSet, duplicateSet, listSets, renameSet, replaceSetItems } from './sets'

const question: DictationQuestion = {
  level: 'satir',
  scaleId: 'major',
  cycleId: 'c8',
  notes: [{ p: 60, step: 0, len: 2 }],
  scoreLength: false,
}
const set = buildDictationSet('Pazartesi', [question])
const titles = async () => (await listSets()).map((record) => record.set.title)

beforeEach(async () => {
  const records = (await listSetRecords()) as SetRecord[]
  await Promise.all(records.map(({ id }) => deleteSetRecord(id)))
})

test('sets are listed by their last change, and broken ones left out', async () => {
  const first = (await createSet(set, 1))!
  await createSet({ ...set, title: 'Salı' }, 2)
  await putSetRecord({ id: 'big', updatedAt: 9, set: { ...set, items: Array(13).fill(question) } })
  expect(await titles()).toEqual(['Salı', 'Pazartesi'])
  await renameSet(first, '   ', 3)
  expect(await titles()).toEqual(['Pazartesi', 'Salı'])
  await duplicateSet({ ...first, set: { ...set, title: 'a'.repeat(55) } }, '(kopya)', 4)
  expect(await titles()).toEqual([`${'a'.repeat(55)} (kop`, 'Pazartesi', 'Salı'])
})

test('a set never loses its last question', async () => {
  const record = (await createSet(set))!
  expect(await replaceSetItems(record, [])).toBeNull()
  await replaceSetItems(record, [question, question])
  expect((await listSets()).map((stored) => stored.set.items.length)).toEqual([2])
})

test('a save that the device refuses is not reported as done', async () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  expect(await createSet(set)).toBeNull()
  vi.restoreAllMocks()
  expect(await listSets()).toEqual([])
})
