/*
 * Tests the rules of a beat grid and whether it can be won.
 */
import { testRules, testWay } from './testRules'

testRules(
  [
    [
      { kind: 'beat', rows: ['kick', 'kick'], count: { row: 'shaker', n: 2 } },
      ['beat count.row rows içinde olmalı', 'beat rows tekrarsız olmalı'],
    ],
  ],
  [1, 3, 5],
)

/**
 * A group starts on square 4, so a rest there makes `groupStart` impossible.
 */
const beat = { kind: 'beat', rows: ['kick', 'clap'], groupStart: true }

testWay([[{ ...beat, rest: [1] }], [{ ...beat, rest: [4] }, 'kazanılamaz']])
