/*
 * Tests the round games: a table runs whole games through findings and compares their messages,
 * and the tests after it call the helpers for marks, bridges, talks and copy mistakes directly.
 * Messages name the level by a number counted from 1, even when the game has no levels list of its
 * own.
 */
import { expect, it, test } from 'vitest'
import {
  bridgeLayout,
  bridgeWalk,
  chatTurns,
  type EditOp,
  punctMark,
  punctTopDegree,
  toGameNotes,
  tuneEditOps,
} from '.'
import { type Finding, findings } from './findings'

/**
 * Shared by the cases in which no question and answer can be paired.
 */
const NO_PAIRS = 'kartlardan açık soru + eve varan cevap çiftleri kurulamıyor'
/**
 * Ends on 5, away from home, and so can only be a question.
 */
const question = [1, 3, 5]
/**
 * Comes home and begins with 1 3 like the question, so it also serves as an answer when an echo is
 * asked for.
 */
const echo = [1, 3, 1]

// Two pairs need four cards, so two cards fail in the second chat level. With echoStart the card 3
// 1 is passed over, because it doesn't begin like the question, and the search goes on to the
// echo.
test.each<Finding>([
  [{ kind: 'chat', cards: [question, echo] }, ['chat adımında play olmaz'], [1, 3]],
  [
    { kind: 'chat', cards: [question, echo], levels: [{ pairs: 1 }, { pairs: 2 }] },
    [`chat tur 2: ${NO_PAIRS}`],
  ],
  [{ kind: 'chat', echoStart: true, cards: [question, [3, 1], echo] }, []],
  [{ kind: 'chat', echoStart: true, cards: [question, [3, 1]] }, [`chat tur 1: ${NO_PAIRS}`]],
  [{ kind: 'chat', levels: [{}, { cards: [question, echo] }] }, ['chat tur 1: cards gerekir']],
  [{ kind: 'punct', tunes: [question, echo] }, []],
  [
    { kind: 'punct', tunes: [question, [5, 3]] },
    ['punct tur 1: ezgiler en az iki farklı işaret istemeli'],
  ],
  [{ kind: 'punct', comma: true, tunes: [question, [5, 3]] }, []],
  [{ kind: 'bridge', pillars: [5, 1, 3], decoys: [6] }, []],
  [{ kind: 'bridge', pillars: [1, 2, 3] }, ['bridge tur 1: sütunlar arasında eksik derece olmalı']],
  [{ kind: 'bridge', decoys: [2] }, ['bridge tur 1: decoys köprüdeki bir derece olamaz']],
  [{ kind: 'newcolor', task: 'hide', tunes: [[1, 2, 8]] }, []],
  [
    { kind: 'newcolor', task: 'hide', tunes: [[1, 2, 4, 6]] },
    [
      'newcolor tur 1: hide ezgilerinde tam bir yeni renk olmalı',
      'newcolor tur 1: ezgi notası old/fresh dışında',
    ],
  ],
  [
    { kind: 'newcolor', task: 'sound', fresh: [5], items: [1, 3] },
    [
      'newcolor tur 1: old ve fresh ortak derece içermez',
      'newcolor tur 1: items hem eski hem yeni renk içermeli',
    ],
  ],
  [{ kind: 'newcolor', items: [1, 2] }, ['newcolor tur 1: task "sound" ya da "hide" olmalı']],
  [{ kind: 'proof', tune: [1, 2, 3, 4], written: [1, 2, 5, 4] }, []],
  [
    { kind: 'proof', tune: [1, 2, 3, 4], written: [1, 2, 4] },
    ['proof tur 1: eksik/fazla taş için edits açılmalı'],
  ],
  [
    { kind: 'proof', tune: [1, 2, { d: 3, len: 2 }], written: [1, 2, 3] },
    ['proof tur 1: lengths kapalıyken uzunluk yazılmaz', 'proof tur 1: 1-3 hata olmalı (şimdi 0)'],
  ],
  [
    { kind: 'trace', tune: [1, 2, 3], degrees: [1, 3] },
    ['trace tur 1: degrees ezgideki her dereceyi içermeli'],
  ],
])('%j: %j', (game, messages, play) => {
  expect(findings(game, play)).toEqual(messages)
})

it('marks a tune by where it ends', () => {
  const tunes = [
    [1, 2, 5],
    [3, 4, 3],
    [5, 8],
  ]
  // The top is worked out over all three tunes together, so the first tune sets the 5 against
  // which the second is judged.
  const top = punctTopDegree(tunes)
  expect(tunes.map((tune) => punctMark(tune, top, true))).toEqual(['question', 'comma', 'stop'])
  expect(tunes.map((tune) => punctMark(tune, top, false))).toEqual(['question', 'question', 'stop'])
})

it('lays the bridge from either side and walks it there and back', () => {
  // The pillars are given from high to low and only 2 lies between them, so it becomes the one
  // slot.
  expect(bridgeLayout([3, 1], 'down')).toEqual([
    { kind: 'pillar', d: 3 },
    { kind: 'slot', d: 2 },
    { kind: 'pillar', d: 1 },
  ])
  // The turning point 3 is walked once, not twice.
  expect(bridgeWalk([1, 3])).toEqual([1, 2, 3, 2, 1])
  expect(chatTurns(2)).toEqual(['q', 'a', 'q', 'a'])
})

// Each row holds a copy of the tune 1 2 3 4 and its expected mistakes. For an extra note, at is
// the place in the copy: the added 5 stands at 4, a place that the tune doesn't have.
test.each<[(number | { d: number; len: number })[], EditOp[]]>([
  [[1, 2, 3, 4], []],
  [[1, 2, 5, 4], [{ kind: 'pitch', at: 2 }]],
  [[1, 2, { d: 3, len: 2 }, 4], [{ kind: 'len', at: 2 }]],
  [[2, 3, 4], [{ kind: 'missing', at: 0 }]],
  [[1, 2, 3, 4, 5], [{ kind: 'extra', at: 4 }]],
  [
    [2, 3, 5],
    [
      { kind: 'missing', at: 0 },
      { kind: 'pitch', at: 3 },
    ],
  ],
])('finds the mistakes of the copy %j', (written, ops) => {
  // Lengths are compared here, otherwise the case with a longer 3 would give no mistake.
  expect(tuneEditOps(toGameNotes([1, 2, 3, 4]), toGameNotes(written), true)).toEqual(ops)
})
