/*
 * Tests that the cards can fill the talk, and that question and answer alternate.
 */
import { expect, it } from 'vitest'
import { chatTurns } from './chat'
import { testRules } from './testRules'

const NO_PAIRS = 'kartlardan açık soru + eve varan cevap çiftleri kurulamıyor'
const question = [1, 3, 5]
const echo = [1, 3, 1]

// Two pairs need four cards, so two cards fail in round 2. With echoStart, [3, 1] comes home but
// does not begin like the question 1, 3, 5.
testRules([
  [{ kind: 'chat', cards: [question, echo] }, ['chat adımında play olmaz'], [1, 3]],
  [
    { kind: 'chat', cards: [question, echo], levels: [{ pairs: 1 }, { pairs: 2 }] },
    [`chat tur 2: ${NO_PAIRS}`],
  ],
  [{ kind: 'chat', echoStart: true, cards: [question, [3, 1], echo] }, []],
  [{ kind: 'chat', echoStart: true, cards: [question, [3, 1]] }, [`chat tur 1: ${NO_PAIRS}`]],
  [{ kind: 'chat', levels: [{}, { cards: [question, echo] }] }, ['chat tur 1: cards gerekir']],
])

it('lets a question and its answer take turns', () => {
  expect(chatTurns(2)).toEqual(['q', 'a', 'q', 'a'])
})
