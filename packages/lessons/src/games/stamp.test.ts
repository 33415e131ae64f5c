/*
 * Covers the stamp rules as messages, then the placement and result functions directly. The cases
 * build on one base with shifts 0 and 2 and three stamps on nine columns, so a motif of three
 * degrees fills the canvas exactly.
 */
import { describe, expect, it } from 'vitest'
import { ownMotifDegrees, type StampLevel, stampFits, stampResult } from './stamp'
import { findings, testRules } from './testRules'

const stamp = { shifts: [0, 2], count: 3, cols: 9 }
const game = (level: object) => ({ kind: 'stamp', levels: [level] })

// Motif 3 2 1 can end on 1, while 1 2 3 ends on 3 or 5 and never gets home. With 8 columns, 3 x 3
// = 9 does not fit, so the missing solution is reported as well. Of the own degrees 2 3 7, 7 + 2 =
// 9 is too high, and the others end on 2 to 5.
testRules([
  [game({ ...stamp, motif: [3, 2, 1], minUp: 1, endHome: true }), []],
  [
    game({ ...stamp, motif: [1, 2, 3], minUp: 1, endHome: true }),
    ['stamp tur 1: kural shifts ve cols ile sağlanamıyor'],
  ],
  [
    game({ ...stamp, motif: [6, 7, 8], shifts: [0, 3] }),
    ['stamp tur 1: shift 3 motifi 1-8 dışına taşır'],
  ],
  [
    game({ ...stamp, motif: [1, 2, 3], own: {}, cols: 8 }),
    [
      'stamp tur 1: motif ve own birlikte olmaz',
      'stamp tur 1: count x motif uzunluğu cols değerini aşıyor',
      'stamp tur 1: kural shifts ve cols ile sağlanamıyor',
    ],
  ],
  [game({ ...stamp, own: { from: 'lesson' } }), []],
  [
    game({ ...stamp, own: { degrees: [2, 3, 7] }, endHome: true }),
    [
      'stamp tur 1: own degrees: her shift sonrası 1-8 içinde kalmayan ya da basamakta olmayan derece var',
      'stamp tur 1: kural hiçbir own motifiyle sağlanamıyor',
    ],
  ],
])

// Shift 3 turns 3 2 1 into 6 5 4, and 6 is not among the five degrees given.
it('refuses heights that the level lacks', () => {
  const level = { ...stamp, motif: [3, 2, 1], shifts: [0, 3] }
  expect(findings(game(level), undefined, [1, 2, 3, 4, 5])).toEqual([
    'stamp tur 1: shift 3 basamakta olmayan derece verir',
  ])
})

describe('stamps', () => {
  const sheet = { ...stamp, motif: [3, 2, 1], minUp: 1, endHome: true as const }

  // The stamp at column 6 is listed first, yet its 1 + 0 decides the ending.
  it('are judged by the one furthest right, whatever the order of printing', () => {
    const stamps = [
      { start: 6, shift: 0 },
      { start: 0, shift: 2 },
    ]
    expect(stampResult(sheet, stamps)).toBe('count')
    expect(stampResult(sheet, [...stamps, { start: 3, shift: 0 }])).toBe('ok')
    expect(
      stampResult(
        sheet,
        stamps.concat({ start: 3, shift: 0 }).map((s) => ({ ...s, shift: 0 })),
      ),
    ).toBe('up')
    expect(
      stampResult({ ...sheet, minUp: 0 }, [
        { start: 0, shift: 0 },
        { start: 6, shift: 2 },
        { start: 3, shift: 0 },
      ]),
    ).toBe('home')
  })

  it('never overlap or leave the canvas', () => {
    const placed = [{ start: 3, shift: 0 }]
    // With length 3 and a stamp on columns 3 to 5, column 0 ends just before it and column 6 ends
    // exactly at 9.
    expect([-1, 0, 1, 5, 6, 7].filter((column) => stampFits(sheet, placed, column))).toEqual([0, 6])
  })

  it('offer only degrees that fit at every height', () => {
    const level: StampLevel = { ...stamp, own: {}, shifts: [-2, 0, 2] }
    expect(ownMotifDegrees(level)).toEqual([3, 4, 5, 6])
  })
})
