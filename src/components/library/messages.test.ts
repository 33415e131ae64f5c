import { expect, test } from 'vitest'
import { importErrorMessage } from './messages'

test.each([
  ['meta.created: eksik', 'meta.created: eksik'],
  ['tracks.0: eksik; '.repeat(30_000), expect.stringMatching(/^tracks\.0: eksik; .{180,190}…$/)],
])('an import tells what is wrong, but not all of thousands of faults', (message, detail) => {
  const { values } = importErrorMessage({ kind: 'schema', issues: [], message })
  expect(values).toEqual({ detail })
})
