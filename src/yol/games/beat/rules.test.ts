import { expect, test } from 'vitest'
import { type BeatConfig, emptyBeatGrid, missingInBeat, toggleBeatCell } from './rules'

const rows: BeatConfig['rows'] = ['kick', 'clap']
const gridOf = (...hits: ['kick' | 'clap', number][]) =>
  hits.reduce((grid, [row, step]) => toggleBeatCell(grid, row, step), emptyBeatGrid(rows, 8))

test('the first rule that fails is the one that is said', () => {
  const config: BeatConfig = {
    kind: 'beat',
    rows,
    min: 3,
    groupStart: true,
    count: { row: 'clap', n: 1 },
    rest: [3],
  }
  const missing = (...hits: ['kick' | 'clap', number][]) =>
    missingInBeat(gridOf(...hits), [0, 4], config)
  expect(missing()?.key).toBe('e2b.beat.hintEmpty')
  expect(missing(['kick', 0])).toEqual({ key: 'e2b.beat.hintMin', values: { n: 3 } })
  expect(missing(['kick', 0], ['kick', 3], ['clap', 3])).toEqual({
    key: 'e2b.beat.hintGroup',
    values: { n: 5 },
  })
  expect(missing(['kick', 0], ['kick', 3], ['kick', 4])?.key).toBe('e2b.beat.hintCount')
  expect(missing(['kick', 0], ['kick', 3], ['clap', 4])).toEqual({
    key: 'e2b.beat.hintRest',
    values: { n: 4 },
  })
  expect(missing(['kick', 0], ['kick', 2], ['clap', 4])).toBeUndefined()
})

test('a drum or a step that the machine lacks changes nothing', () => {
  const grid = gridOf()
  expect(toggleBeatCell(grid, 'shaker', 0)).toBe(grid)
  expect(toggleBeatCell(grid, 'kick', 8)).toBe(grid)
})
