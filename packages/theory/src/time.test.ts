/*
 * Checks the conversions of musical time against the real catalogue and a few fixed cases.
 * Signatures are compared for both spellings of the fields, camel case and snake case.
 */
import { expect, test } from 'vitest'
import { cycleIdOfTime, FULL_CATALOG, groupStarts, timeOfCycle, timeSignatureOf } from '.'

test.each([
  ['1/16', 16, '4/4'],
  ['1/16', 12, '3/4'],
  ['1/16', 14, '14/16'],
  ['1/8', 8, '4/4'],
  ['1/8', 9, '9/8'],
  ['1/4', 4, '4/4'],
  ['1/12', 12, '12/12'],
] as const)('steps of %s, %i of them, are %s', (stepValue, cycleSteps, signature) => {
  const { num, den } = timeSignatureOf({ stepValue, cycleSteps })
  expect(`${num}/${den}`).toBe(signature)
  expect(timeSignatureOf({ step_value: stepValue, cycle_steps: cycleSteps })).toEqual({ num, den })
})

test('a cycle is found again by its time', () => {
  for (const { id } of FULL_CATALOG.cycles) expect(cycleIdOfTime(timeOfCycle(id))).toBe(id)
  expect(cycleIdOfTime({ ...timeOfCycle('c9'), grouping: [3, 3, 3] })).toBeNull()
  expect(timeOfCycle('c9').tempo).toEqual({ bpm: 240, per: '1/8' })
  expect(groupStarts(timeOfCycle('c7'))).toEqual([0, 2, 4])
})
