import { compareStudentCodes } from './classCode'
import { MAX_RESULT_PERCENTS, type Percents } from './message'

export interface ResultsRow {
  studentCode: string
  /** One for each column; null without an answer. */
  cells: (number | null)[]
  average: number | null
  submitted: boolean
}

export interface ResultsGrid {
  columns: number
  rows: ResultsRow[]
  submittedCount: number
}

export function averagePercent(cells: readonly (number | null)[]): number | null {
  const given = cells.filter((cell) => cell !== null)
  if (given.length === 0) return null
  return Math.round(given.reduce((sum, cell) => sum + cell, 0) / given.length)
}

/** The answers to one activity as a table, with a row for each student of the class. */
export function buildResultsGrid(
  roster: readonly string[],
  results: ReadonlyMap<string, Percents>,
  count: number,
): ResultsGrid {
  const longest = Math.max(0, ...[...results.values()].map((percents) => percents.length))
  const columns = Math.max(Math.min(Math.max(count, 0), MAX_RESULT_PERCENTS), longest)
  const codes = [...new Set([...roster, ...results.keys()])].sort(compareStudentCodes)
  const rows = codes.map((studentCode) => {
    const percents = results.get(studentCode)
    const cells = Array.from({ length: columns }, (_, column) => percents?.[column] ?? null)
    return {
      studentCode,
      cells,
      average: averagePercent(cells),
      submitted: percents !== undefined,
    }
  })
  return { columns, rows, submittedCount: results.size }
}

/** The table as a spreadsheet reads it. */
export function resultsGridCsv({ columns, rows }: ResultsGrid): string {
  const names = Array.from({ length: columns }, (_, column) => `S${column + 1}`)
  return [
    ['code', ...names, 'avg'],
    ...rows.map(({ studentCode, cells, average }) => [studentCode, ...cells, average]),
  ]
    .map((line) => line.map((value) => value ?? '').join(','))
    .join('\n')
}
