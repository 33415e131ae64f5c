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
])('the title "%s" is of week %s', (title, week) => expect(notebookWeek(title)).toBe(week))

test('weeks come in order, and other works last', () => {
  const pieces = ['şarkı', 'h10_b', 'h02_a', 'h10_c'].map((title) => ({ title }) as PieceSummary)
  const groups = notebookGroups(pieces).map(({ week, pieces }) => [week, pieces.length])
  expect(groups).toEqual([
    [2, 1],
    [10, 2],
    ['other', 1],
  ])
})
