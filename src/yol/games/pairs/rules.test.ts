import { seededRandom } from '@tuvo/lessons'
import { expect, test } from 'vitest'
import { dealPairCards, flipPairCard, ideaOf } from './rules'

test('no card lies beside its twin', () => {
  for (let seed = 0; seed < 50; seed++) {
    const deal = dealPairCards(3, seededRandom(seed))
    expect([...deal].sort()).toEqual([0, 1, 2, 3, 4, 5])
    expect(deal.some((card, at) => ideaOf(card) === ideaOf(deal[at + 1] ?? -1))).toBe(false)
  }
  // Where no shuffle helps, the sides lie apart.
  expect(dealPairCards(3, () => 0.999)).toEqual([0, 2, 4, 1, 3, 5])
})

test('two cards are turned at a time', () => {
  const start = { open: [], found: [] }
  const first = flipPairCard(start, 0)
  expect(first).toEqual({ state: { open: [0], found: [] }, event: 'first' })
  expect(flipPairCard(first.state, 0).event).toBe('ignore')
  expect(flipPairCard(first.state, 1)).toEqual({ state: { open: [], found: [0] }, event: 'match' })
  const miss = flipPairCard(first.state, 2)
  expect(miss).toEqual({ state: { open: [0, 2], found: [] }, event: 'miss' })
  expect(flipPairCard(miss.state, 4).event).toBe('ignore')
  expect(flipPairCard({ open: [], found: [0] }, 1).event).toBe('ignore')
})
