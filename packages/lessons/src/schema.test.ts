import { expect, test } from 'vitest'
import * as s from './schema'

const note = s.strictObject({ d: s.int().min(1).max(8), len: s.int().optional() })
const shape = s.discriminatedUnion('kind', [
  s.object({ kind: s.literal('tune'), notes: s.array(note).min(2).max(3) }),
  s.object({ kind: s.literal('text'), text: s.trimmed().min(1).max(4) }),
])

test('answers sound values without the keys that an open object does not name', () => {
  const notes = [{ d: 1 }, { d: 8, len: 2 }]
  expect(shape.safeParse({ kind: 'tune', notes, by: 'Ada' })).toEqual({
    success: true,
    data: { kind: 'tune', notes },
  })
  expect(shape.safeParse({ kind: 'text', text: ' do  ' })).toEqual({
    success: true,
    data: { kind: 'text', text: 'do' },
  })
})

test.each([
  [null, ['bilinmeyen tür']],
  [{ kind: 'toString' }, ['bilinmeyen tür']],
  [{ kind: 'tune' }, ['notes eksik']],
  [{ kind: 'tune', notes: { length: 2 } }, ['notes liste olmalı']],
  [{ kind: 'tune', notes: [{ d: 1 }] }, ['notes uzunluğu en az 2 olmalı']],
  [
    { kind: 'tune', notes: [{ d: 9 }, { d: 1.5, len: '2' }, { d: 1, constructor: 1 }] },
    [
      'notes 0 d en çok 8 olmalı',
      'notes 1 d tam sayı olmalı',
      'notes 1 len tam sayı olmalı',
      'notes 2 constructor bilinmeyen alan',
    ],
  ],
  [{ kind: 'text', text: '   ' }, ['text uzunluğu en az 1 olmalı']],
])('tells what is wrong with %j and where', (value, expected) => {
  const result = shape.safeParse(value)
  const issues = result.success ? [] : result.error.issues
  expect(issues.map(({ path, message }) => [...path, message].join(' '))).toEqual(expected)
})

test('runs rules on sound values only', () => {
  const met: number[][] = []
  const list = s.array(s.int().max(8)).check((value) => met.push(value))
  list.safeParse([1, 9])
  list.safeParse([1, 8])
  expect(met).toEqual([[1, 8]])
})
