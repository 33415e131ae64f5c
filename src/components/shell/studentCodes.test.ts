/*
 * Checks the parser on one list that mixes line ends, repeats and unusable lines.
 */
import { expect, it } from 'vitest'
import { parseStudentCodes } from './studentCodes'

it('takes each code once and counts the lines that are none', () => {
  // `OGR 02` and the line of 21 letters are skipped; blank lines don't count.
  const list =
    '\r\n OGR-01 \r\nogr-01\nOGR-01\n\nOGR 02\nabcdefghijklmnopqrst\nabcdefghijklmnopqrstu\n'
  expect(parseStudentCodes(list)).toEqual({
    codes: ['OGR-01', 'ogr-01', 'abcdefghijklmnopqrst'],
    skipped: 2,
  })
})
