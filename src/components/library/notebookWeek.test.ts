import type { PieceSummary } from '@tuvo/kiremo'
import { expect, test } from 'vitest'
import { notebookGroups, notebookWeek } from './notebookWeek'

test.each([
  ['  h07_ezgi', 7],
  ['h32_', 32],
  ['h3_bahar', undefined],
  ['H03_bahar', undefined],
  ['h00_x', undefined],
  ['h33_x', undefined],
])('the title "%s" is of week %s', (title, week) =>
  expect(notebookWeek({ id: 'a', title })).toBe(week),
)

test('what a lesson has saved is of its week, whatever its name', () =>
  expect(notebookWeek({ id: 'ders-h04-s12', title: 'Soru ve cevap · 4' })).toBe(4))

test('weeks come in order, and other works last', () => {
  const pieces = ['şarkı', 'h10_b', 'h02_a', 'h10_c'].map(
    (title) => ({ id: 'a', title }) as PieceSummary,
  )
  const groups = notebookGroups(pieces).map(({ week, pieces }) => [week, pieces.length])
  expect(groups).toEqual([
    [2, 1],
    [10, 2],
    ['other', 1],
  ])
})
