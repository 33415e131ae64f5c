import { expect, test } from 'vitest'
import { freeTitle } from './freeTitle'

test.each([
  ['Bahar', [], 'Bahar'],
  ['Bahar', ['Bahar', 'Bahar 2'], 'Bahar 3'],
  ['Parça 9', ['Parça 9'], 'Parça 10'],
  ['Soru ve cevap · 4', ['Soru ve cevap · 4'], 'Soru ve cevap 2 · 4'],
  ['Soru ve cevap 2 · 4', ['Soru ve cevap 2 · 4'], 'Soru ve cevap 3 · 4'],
  ['a'.repeat(60), ['a'.repeat(60)], `${'a'.repeat(58)} 2`],
])('"%s" beside %j is called "%s"', (title, taken, expected) =>
  expect(freeTitle(title, taken)).toBe(expected),
)
