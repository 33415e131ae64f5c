import { levelRows } from '@tuvo/theory'
import { expect, test } from 'vitest'
import { buildStaffMap } from '../../kit/staff/staffMap'
import { checkPadTap, checkStaffPick } from './rules'

const map = buildStaffMap(levelRows('ravelo', 'major'), 'major')
const short = { d: 3, long: false }
const long = { d: 3, long: true }
const upperHome = { d: 8, long: false }

test.each([
  ['the right place', short, 0, false, false, undefined],
  ['a place below', short, -1, false, true, 'higher'],
  ['a place above', short, 4, false, true, 'lower'],
  ['a long note written short', long, 0, false, true, 'length'],
  ['a short note written long', short, 0, true, true, 'length'],
  ['the right long note', long, 0, true, true, undefined],
  ['any length in a tune of short notes', short, 0, true, false, undefined],
  ['the wrong place, before the wrong length', long, 1, false, true, 'lower'],
] as const)('on the staff: %s', (_, target, step, isLong, lengthsCount, hint) => {
  expect(checkStaffPick(map, target, step, isLong, lengthsCount)).toBe(hint)
})

test.each([
  ['the right colour', short, 3, false, true, undefined],
  ['a lower colour', short, 2, false, true, 'higher'],
  ['the upper home for the home', { d: 1, long: false }, 8, false, false, 'lower'],
  ['the home for the upper home', upperHome, 1, false, false, 'higher'],
  ['the right colour of the wrong length', long, 3, false, true, 'length'],
] as const)('on the pads: %s', (_, target, degree, isLong, lengthsCount, hint) => {
  expect(checkPadTap(target, degree, isLong, lengthsCount)).toBe(hint)
})
