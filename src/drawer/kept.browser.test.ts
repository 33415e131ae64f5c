import { firstPiece } from '@tuvo/kiremo'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { listPieceRecords, readSettings } from '../db'
import { forget, KEPT, keep, onLaidOut, openKept, readKept, whenKept } from '.'
import type { KeptCopy } from './kept'

const STEPS = `${KEPT.steps}3`

/** The key-value storage as the browser had last written it to the disk. */
function dieAndStartWith(written: Record<string, string>): Promise<void> {
  localStorage.clear()
  for (const [key, text] of Object.entries(written)) localStorage.setItem(key, text)
  return openKept()
}

const onDisk = () => ({ ...localStorage })

beforeEach(async () => {
  keep(KEPT.tunes, [])
  await whenKept()
})

test('what the key-value storage lost in a kill comes back, and what was removed stays away', async () => {
  keep(STEPS, [0, 1])
  const written = onDisk()
  keep(KEPT.tunes, ['mine'])
  forget(STEPS)
  await whenKept()
  await dieAndStartWith(written)
  expect([readKept(KEPT.tunes), readKept(STEPS)]).toEqual([['mine'], undefined])

  // The next kill finds the numbers in order again.
  keep(KEPT.tunes, ['mine', 'newer'])
  await whenKept()
  await dieAndStartWith(written)
  expect(readKept(KEPT.tunes)).toEqual(['mine', 'newer'])
})

test('what only the key-value storage holds is newer than an older copy, and gets one', async () => {
  keep(KEPT.tunes, ['old'])
  await whenKept()
  const numbers = JSON.parse(localStorage.getItem('ravelo.drawer')!)
  numbers[KEPT.tunes] += 1
  await dieAndStartWith({
    'ravelo.drawer': JSON.stringify(numbers),
    [KEPT.tunes]: '["new"]',
    [KEPT.padLevel]: '{"v":1,"padTarget":2}',
  })
  expect(readKept(KEPT.tunes)).toEqual(['new'])
  await dieAndStartWith({})
  expect([readKept(KEPT.tunes), readKept(KEPT.padLevel)]).toEqual([['new'], { v: 1, padTarget: 2 }])
})

test('what a full key-value storage refused comes back as soon as it has room', async () => {
  keep(KEPT.tunes, ['old'])
  await whenKept()
  const write = Storage.prototype.setItem
  const full = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(function (
    this: Storage,
    key,
    text,
  ) {
    if (key === KEPT.tunes) throw new DOMException('full', 'QuotaExceededError')
    write.call(this, key, text)
  })
  keep(KEPT.tunes, ['old', 'new'])
  await whenKept()
  await openKept()
  expect(readKept(KEPT.tunes)).toEqual(['old'])
  full.mockRestore()
  await openKept()
  expect(readKept(KEPT.tunes)).toEqual(['old', 'new'])
})

test('what the database tells late counts, beside what was made before it did', async () => {
  const LESSON = `${KEPT.lessonPiece}h03`
  const inLesson = (title: string) => ({ v: 1, chain: 'h03', piece: { ...firstPiece(), title } })
  const keepBoth = (tunes: string[], title: string) => {
    keep(KEPT.tunes, tunes)
    keep(LESSON, inLesson(title))
  }
  keepBoth(['old'], 'Eski')
  const written = onDisk()
  keepBoth(['old', 'new'], 'Yeni')
  await whenKept()
  vi.spyOn(IDBObjectStore.prototype, 'getAll').mockImplementationOnce(() => {
    throw new DOMException('', 'UnknownError')
  })
  await dieAndStartWith(written)
  keep(KEPT.tunes, ['old', 'meanwhile'])
  // The last stone was laid a moment ago.
  const writeDown = () => void keep(LESSON, inLesson('Bu arada'))
  onTestFinished(onLaidOut(LESSON, { readAgain() {}, writeDown }))
  const found = () => [readKept(KEPT.tunes), readKept(LESSON)]
  const all = [['old', 'new', 'meanwhile'], inLesson('Yeni')]
  await expect.poll(found).toEqual(all)
  await expect.poll(listPieceRecords).toMatchObject([{ title: 'Bu arada' }])
  await whenKept()
  await dieAndStartWith(written)
  expect(found()).toEqual(all)
})

test('what is finished together is kept together', async () => {
  keep(KEPT.progress, { v: 1 })
  keep(KEPT.rewards, { v: 1 })
  await whenKept()
  const copies = await readSettings('kept:')
  const numberOf = (key: string) =>
    (copies!.find(({ id }) => id === `kept:${key}`)!.value as KeptCopy).number
  expect(numberOf(KEPT.progress)).toBe(numberOf(KEPT.rewards))
})
