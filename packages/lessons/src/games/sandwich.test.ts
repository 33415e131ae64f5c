/*
 * Checks the sandwich rules through testRules, which pairs a step with its expected messages, and
 * then tuneFeatures on its own.
 */
import { expect, it } from 'vitest'
import type { FormSection } from './kit/sections'
import { tuneFeatures } from './sandwich'
import { testRules } from './testRules'

const section = (id: string, notes: FormSection['notes']): FormSection => ({ id, notes })
const low = section('low', [1, 2, 3, 2])
const high = section('high', [
  { d: 8, len: 2 },
  { d: 7, len: 2 },
  { d: 6, len: 2 },
])

// In the second case both breads are low, fast, short and rising. Filling 2 2 3 matches them in
// all four features and the silent one differs only in speed, so differ 3 is out of reach.
testRules([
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
])

// The rest in 5 6 0 7 takes time but has no pitch: the mean degree is 6, and 3 notes in 4 counts
// give 0.75, still fast.
it('describes a tune as a child hears it', () => {
  expect(tuneFeatures([5, 6, 0, 7])).toEqual({
    height: 'high',
    speed: 'fast',
    length: 'short',
    dir: 'up',
  })
  expect(
    tuneFeatures([
      { d: 3, len: 2 },
      { d: 3, len: 2 },
    ]),
  ).toEqual({ height: 'low', speed: 'slow', length: 'long', dir: 'up' })
  expect(tuneFeatures([3, 5, 4, 3]).dir).toBe('down')
})
