import { expect, test } from 'vitest'
import { cycleChoices, cycleOfSteps, scaleChoices } from './offers'

test('what a piece has can be seen, also where its level does not offer it', () => {
  const ids = scaleChoices('kutu', 'intl', 'rast').map(({ id }) => id)
  expect(ids).toEqual(['major', 'minor', 'rast'])
  expect(scaleChoices('kutu', 'tr', 'gone')).toHaveLength(2)
  expect(cycleChoices('kutu', 'tr', 'c9')).toEqual(['c8', 'c9'])
  expect(cycleChoices('kutu', 'tr', 'c8')).toEqual(['c8'])
  expect([9, 10].map(cycleOfSteps)).toEqual(['c9', 'c8'])
})
