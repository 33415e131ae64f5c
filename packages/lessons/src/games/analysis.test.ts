/*
 * Tests the rules of four listening games as rows of a game, the messages it must bring and, where
 * given, the tune played with it; then the helpers behind those rules. Rows spread a valid base
 * game and change a few fields, so a message points to the field that caused it. An empty list
 * stands for a valid game.
 */
import { expect, it, test } from 'vitest'
import { type FormSection, hideSpreadEnough, mapTimeline, pickLineupShift, tuneFeatures } from '.'
import { type Finding, findings } from './findings'

const lineup = { kind: 'lineup', degrees: [1, 2, 3, 4, 5] }
/**
 * Five different sounds are just enough for `which` with two voices. With 1, 2, 3, 8 the 8 counts
 * as 1, which leaves three.
 */
const hide = { kind: 'hide', task: 'which', degrees: [1, 2, 3, 5, 6] }
const section = (id: string, notes: FormSection['notes']): FormSection => ({ id, notes })
const low = section('low', [1, 2, 3, 2])
const high = section('high', [
  { d: 8, len: 2 },
  { d: 7, len: 2 },
  { d: 6, len: 2 },
])
const A = section('A', [1, 2, 3, 4, 5, 4, 3, 2])
/**
 * Lasts 4 + 3 + 1 = 8 squares, as long as A, because a bare number fills one square here.
 */
const B = section('B', [{ d: 5, len: 4 }, { d: 6, len: 3 }, 5])
/**
 * Makes 32 squares in three blocks, the fewest allowed. With A cut to three notes the sum is 3 + 3
 * + 8 + 3 = 17, and only the length is reported: the opening pair still lasts six squares.
 */
const map = { kind: 'map', sections: [A, B], form: ['A', 'A', 'B', 'A'] }

test.each<Finding>([
  [{ ...lineup, disguise: 'shift', tune: [1, 2, 3] }, []],
  [
    { ...lineup, degrees: [1, 2, 3, 5], levels: [{}, { disguise: 'shift' }] },
    ['lineup seviye 2: shift için degrees içinde en az 3 kaydırılabilir derece gerekir'],
  ],
  [
    { ...lineup, disguise: 'shift', tune: [3, 4, 5, 4], len: 5 },
    [
      'lineup seviye 1: len tune uzunluğuyla aynı olmalı',
      'lineup seviye 1: tune kaydırılınca degrees dışına çıkıyor',
    ],
  ],
  [{ ...lineup, shift: 2 }, ['lineup seviye 1: shift yalnız disguise "shift" ile']],
  [hide, ['hide adımında play olmaz'], [1]],
  [
    { ...hide, degrees: [1, 2, 3, 8] },
    ['hide seviye 1: which için degrees en az voices + 3 olmalı (içeride olmayan 3 aday)'],
  ],
  [
    { ...hide, levels: [{ task: 'how-many', count: 3 }, { find: 'low' }] },
    ['hide seviye 1: count voices değerini aşamaz', 'hide seviye 2: find yalnız low-high ile'],
  ],
  [
    {
      kind: 'sandwich',
      breads: [low, high],
      fillings: [section('a', [1, 1, 3]), section('b', [8, 7, 5])],
    },
    [],
  ],
  [
    {
      kind: 'sandwich',
      breads: [low, section('b', [1, 2, 3])],
      fillings: [section('a', [2, 2, 3]), section('a', [0, 0, 0])],
      differ: 3,
    },
    [
      'sandwich seviye 1: bölüm kimlikleri tekrarsız olmalı',
      'sandwich seviye 1: her bölümde çalan nota olmalı',
      'sandwich seviye 1: hiçbir ekmek-iç çifti differ kadar ayrılmıyor',
    ],
  ],
  [
    { kind: 'sandwich', breads: [low, high], write: 4, degrees: [1, 2, 3], differ: 3 },
    ['sandwich seviye 1: differ 3 için degrees hem alçak (<=4) hem yüksek (>=5) içermeli'],
  ],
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
])('%j: %j', (game, messages, play) => {
  // Messages are compared in order, so moving a check within a game's rules breaks rows that
  // expect several.
  expect(findings(game, play)).toEqual(messages)
})

it('moves a suspect only where three degrees find a place', () => {
  // Moved by 2, the degrees 1, 2 and 3 land on 3, 4 and 5. Moved by 3, only 1 and 2 stay inside.
  expect(pickLineupShift([1, 2, 3, 4, 5])).toBe(2)
  expect(pickLineupShift([1, 2, 3, 5])).toBeNull()
  expect(pickLineupShift([1, 2, 3, 4, 5], 3)).toBeNull()
})

it('spreads hidden sounds', () => {
  // Only 1 and 3 can be taken from the first list. In the second, 8 folds to 1, which gives 1, 3
  // and 5.
  expect(hideSpreadEnough([1, 2, 3, 4], 3)).toBe(false)
  expect(hideSpreadEnough([5, 3, 8], 3)).toBe(true)
})

it('describes a tune as a child hears it', () => {
  expect(tuneFeatures([5, 6, 0, 7])).toEqual({
    height: 'high',
    speed: 'fast',
    length: 'short',
    dir: 'up',
  })
  // A tune that stays on one degree still gets a direction, and it is `up`.
  expect(
    tuneFeatures([
      { d: 3, len: 2 },
      { d: 3, len: 2 },
    ]),
  ).toEqual({ height: 'low', speed: 'slow', length: 'long', dir: 'up' })
  expect(tuneFeatures([3, 5, 4, 3]).dir).toBe('down')
})

it('lays a piece out in blocks', () => {
  const { total, notes, blocks, boundaries } = mapTimeline([A, B], map.form)
  expect(total).toBe(32)
  expect(notes[16]).toEqual({ d: 5, len: 4, start: 16 })
  expect(blocks.map(({ id, start, end }) => `${id} ${start}-${end}`)).toEqual([
    'A 0-16',
    'B 16-24',
    'A 24-32',
  ])
  // The repeated A makes no boundary at square 8, since the music does not change there.
  expect(boundaries).toEqual([16, 24])
})
