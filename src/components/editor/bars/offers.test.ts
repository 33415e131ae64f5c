import { expect, test } from 'vitest'
import { cycleChoices, cycleOfSteps, scaleChoices } from './offers'

test("the scale and the cycle of a piece are among the choices, even if its level doesn't offer them", () => {
  const ids = scaleChoices('kutu', 'intl', 'rast').map(({ id }) => id)
  expect(ids).toEqual(['major', 'minor', 'rast'])
  expect(scaleChoices('kutu', 'tr', 'gone')).toHaveLength(2)
  expect(cycleChoices('kutu', 'tr', 'c9')).toEqual(['c8', 'c9'])
  expect(cycleChoices('kutu', 'tr', 'c8')).toEqual(['c8'])
  expect([9, 10].map(cycleOfSteps)).toEqual(['c9', 'c8'])
})
