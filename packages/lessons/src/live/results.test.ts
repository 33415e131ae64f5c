import { expect, it } from 'vitest'
import { buildResultsGrid, resultsGridCsv } from './results'

it('shows every student in natural order, also who is not in the class', () => {
  const results = new Map([
    ['s2', [100, 0, 50]],
    ['guest', [null]],
    ['S1', [50, 51]],
  ])
  const grid = buildResultsGrid(['s10', 's2', 'S1'], results, 2)
  expect(resultsGridCsv(grid)).toBe(
    ['code,S1,S2,S3,avg', 'guest,,,,', 'S1,50,51,,51', 's2,100,0,50,50', 's10,,,,'].join('\n'),
  )
  expect(grid.submittedCount).toBe(3)
  expect(grid.rows.map(({ submitted }) => submitted)).toEqual([true, true, true, false])
})

it('is as wide as the activity, or as its longest answer', () => {
  const widthOf = (count: number, answers: number) =>
    buildResultsGrid([], new Map([['a', Array(answers).fill(1)]]), count).columns
  expect([widthOf(7, 12), widthOf(7, 1), widthOf(20, 1)]).toEqual([12, 7, 12])
  expect(buildResultsGrid(['a'], new Map(), 0).columns).toBe(0)
})
