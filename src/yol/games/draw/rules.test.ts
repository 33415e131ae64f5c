import { expect, test } from 'vitest'
import { type Contour, findTurningPoints, judgeDrawing, traceToColumnRows } from './rules'

test.each([
  ['arch', 3, [0, 1, 2, 2, 1, 0, 0, 0], [0, 1, 2, 2, 1, 0, 0, 0], undefined],
  ['up', 3, [0, 1, 2, 2, 1, 0, 0, 0], [0, 1, 2, 2, 1, 0, 0, 0], 'shape'],
  ['valley', 3, [2, 1, 1, 2], [2, 1, 1, 2], undefined],
  // A trembling finger: the dip on the way up is no turn.
  ['arch', 5, [0, 2, 1, 3, 4, 2, 0], [0, 2, 2, 3, 4, 2, 0], undefined],
  ['wave', 3, [0, 2, 0, 2], [0, 2, 0, 2], undefined],
  ['up', 5, [2, 3, 2, 3], [2, 3, 2, 3], 'shape'],
] as [Contour, number, number[], number[], string | undefined][])(
  'a line is a %s over %i bands, or not',
  (contour, rowCount, drawn, rows, problem) => {
    expect(judgeDrawing(drawn, { contour, rowCount })).toEqual({ rows, problem })
  },
)

test('the end counts once the shape is right', () => {
  const rules = { rowCount: 3, endRow: 0 }
  expect(judgeDrawing([0, 2, 1], { ...rules, contour: 'arch' }).problem).toBe('end')
  expect(judgeDrawing([0, 1, 2], { ...rules, contour: 'arch' }).problem).toBe('shape')
})

test('a fast finger draws straight over the columns that it leaves out', () => {
  const line = [
    { x: 0.05, y: 0.9 },
    { x: 0.95, y: 0.1 },
  ]
  expect(traceToColumnRows(line, 8, 3)).toEqual({ first: 0, rows: [0, 0, 0, 1, 1, 2, 2, 2] })
  expect(traceToColumnRows([line[0], { x: 0.2, y: 0.1 }], 8, 3)).toBeUndefined()
  expect(traceToColumnRows([line[0]], 8, 3)).toBeUndefined()
})

test('a flat line never turns', () => expect(findTurningPoints([1, 1, 1, 1], 1)).toEqual([]))
