import { createPiece, parseShareCode, placeNote } from '@tuvo/kiremo'
import { beforeAll, expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { listSets } from '../../../classroom/sets'
import { initI18n } from '../../../i18n'
import { useTeacherSet } from './useTeacherSet'

const piece = placeNote(createPiece({ level: 'satir' }), { p: 64, step: 0, len: 2 })

beforeAll(() => initI18n('tr'))

test('a set takes twelve questions, and its code is that of the questions on show', async () => {
  const { result, act } = await renderHook(() => useTeacherSet())
  await act(() => result.current.makeCode())
  expect(result.current.message).toMatchObject({ key: 'games.teacher.msg.noQuestions' })
  for (let n = 1; n <= 13; n++) await act(() => result.current.addFromPiece(piece, false))
  expect(result.current.items).toHaveLength(12)
  expect(result.current.message).toMatchObject({ key: 'games.teacher.msg.max' })

  await act(() => result.current.setTitle('  Pazartesi '))
  await act(() => result.current.makeCode())
  expect(parseShareCode(result.current.code)).toMatchObject({
    value: { title: 'Pazartesi', items: result.current.items },
  })
  await act(() => result.current.remove(0))
  expect(result.current.code).toBe('')
})

test('a set that the device refuses is not called saved', async () => {
  const { result, act } = await renderHook(() => useTeacherSet())
  await act(() => result.current.addFromPiece(piece, false))
  await act(() => result.current.saveToSets())
  expect(result.current.message).toMatchObject({ key: 'games.teacher.msg.needCode' })
  await act(() => result.current.makeCode())

  vi.spyOn(console, 'warn').mockReturnValue()
  const put = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  await act(() => result.current.saveToSets())
  expect(result.current.message).toMatchObject({ kind: 'error' })
  put.mockRestore()
  await act(() => result.current.saveToSets())
  expect(result.current.message).toMatchObject({ key: 'teacher.sets.saved', values: { count: 1 } })
  expect(await listSets()).toHaveLength(1)
})
