/*
 * Checks the map rules and the timeline beneath them, with a section A of 8 squares and a section
 * B of 4 + 3 + 1 = 8.
 */
import { expect, it } from 'vitest'
import type { FormSection } from './kit/sections'
import { mapTimeline } from './map'
import { testRules } from './testRules'

const section = (id: string, notes: FormSection['notes']): FormSection => ({ id, notes })
const A = section('A', [1, 2, 3, 4, 5, 4, 3, 2])
const B = section('B', [{ d: 5, len: 4 }, { d: 6, len: 3 }, 5])
const map = { kind: 'map', sections: [A, B], form: ['A', 'A', 'B', 'A'] }

// The third case gives A's notes a second id, so A, A, B makes only two blocks. The last one
// counts 3 + 3 + 8 + 3 = 17 squares.
testRules([
  [map, []],
  [{ ...map, form: ['A', 'B', 'C'] }, ['map seviye 1: form bilinmeyen bölüm içeriyor']],
  [
    { ...map, sections: [A, { ...A, id: 'B' }], form: ['A', 'A', 'B'] },
    [
      'map seviye 1: en az 3 blok (2 değişim) olmalı',
      'map seviye 1: iki bölümün notaları aynı olamaz',
    ],
  ],
  [
    { ...map, sections: [section('A', [1, 2, 3]), B] },
    ['map seviye 1: parça 24-48 kare olmalı (şimdi 17)'],
  ],
])

// The two opening As merge into one block of 16 squares, so the music first changes at 16. Those
// 16 notes last one square each, which puts the first note of B at index 16 as well.
it('lays a piece out in blocks', () => {
  const { total, notes, blocks, boundaries } = mapTimeline([A, B], map.form)
  expect(total).toBe(32)
  expect(notes[16]).toEqual({ d: 5, len: 4, start: 16 })
  expect(blocks.map(({ id, start, end }) => `${id} ${start}-${end}`)).toEqual([
    'A 0-16',
    'B 16-24',
    'A 24-32',
  ])
  expect(boundaries).toEqual([16, 24])
})
