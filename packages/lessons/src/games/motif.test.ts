/*
 * Checks the motif games from two sides. A table feeds whole game definitions to the rule checker
 * and compares the exact list of messages, so order matters and an empty list means the level is
 * accepted. The later tests call the judging functions directly with small hand-made stamps, taps
 * and notes. The shared constants are spread into levels, and each case changes just the field
 * that should trip a rule.
 */
import { describe, expect, it, test } from 'vitest'
import {
  anchorAccepted,
  huntPassed,
  judgeHuntTaps,
  ownMotifDegrees,
  type StampLevel,
  stampFits,
  stampResult,
} from '.'
import { type Finding, findings } from './findings'

/**
 * Three stamps of a three-note motif need 3 x 3 = 9 columns, so this sheet has no column to spare.
 * A case with cols 8 is therefore one short.
 */
const stamp = { shifts: [0, 2], count: 3, cols: 9 }
const hunt = { motif: [1, 3, 2], match: 'exact' }
/**
 * The motif 1 3 2 comes back at the end as 3 5 4, the same shape two degrees higher. That copy is
 * wanted when match is moved and refused when it is exact.
 */
const MOVED = [1, 3, 2, 8, 8, 3, 5, 4]
/**
 * The ending 1 3 5 differs from the motif 1 3 2 in its last note only, which makes it a near copy.
 */
const NEAR = [1, 3, 2, 8, 8, 1, 3, 5]
const bubble = { shape: [1, 3, 5], mode: 'major' }
const kite = (options: number[]) => ({ notes: [1, 3, 5], options })
const game = (kind: string, level: object) => ({ kind, levels: [level] })

// With endHome the last stamp must end on the home degree. The motif 3 2 1 does so at shift 0,
// while 1 2 3 can only end on 3 or 5. In the hunt for 1 3 1 the copies start at places 0 and 2,
// closer together than the three notes of the motif.
test.each<Finding>([
  [game('stamp', { ...stamp, motif: [3, 2, 1], minUp: 1, endHome: true }), []],
  [
    game('stamp', { ...stamp, motif: [1, 2, 3], minUp: 1, endHome: true }),
    ['stamp tur 1: kural shifts ve cols ile sağlanamıyor'],
  ],
  [
    game('stamp', { ...stamp, motif: [6, 7, 8], shifts: [0, 3] }),
    ['stamp tur 1: shift 3 motifi 1-8 dışına taşır'],
  ],
  [
    game('stamp', { ...stamp, motif: [1, 2, 3], own: {}, cols: 8 }),
    [
      'stamp tur 1: motif ve own birlikte olmaz',
      'stamp tur 1: count x motif uzunluğu cols değerini aşıyor',
      'stamp tur 1: kural shifts ve cols ile sağlanamıyor',
    ],
  ],
  [game('stamp', { ...stamp, own: { from: 'lesson' } }), []],
  [
    game('stamp', { ...stamp, own: { degrees: [2, 3, 7] }, endHome: true }),
    [
      'stamp tur 1: own degrees: her shift sonrası 1-8 içinde kalmayan ya da basamakta olmayan derece var',
      'stamp tur 1: kural hiçbir own motifiyle sağlanamıyor',
    ],
  ],
  [game('hunt', { ...hunt, tune: MOVED, match: 'moved' }), []],
  [game('hunt', { ...hunt, tune: MOVED }), ['hunt tur 1: exact kipte tunede taşınmış kopya olmaz']],
  [game('hunt', { ...hunt, tune: NEAR, match: 'near' }), []],
  [
    game('hunt', { ...hunt, tune: NEAR }),
    ['hunt tur 1: exact kipte yakın tuzak olmaz (near kipi)'],
  ],
  [
    game('hunt', { motif: [1, 3, 1], match: 'exact', tune: [1, 3, 1, 3, 1, 5, 5, 5] }),
    ['hunt tur 1: kopyalar ve tuzaklar motif uzunluğundan sık olamaz'],
  ],
  [
    game('weather', { tune: [1, 2, 4, 5] }),
    ['weather tur 1: tune 3, 6 ya da 7. dereceyi içermeli (kip duyulsun)'],
  ],
  [
    game('moodsort', { bubbles: [bubble, bubble] }),
    ['moodsort tur 1: iki sepete de en az bir baloncuk düşmeli'],
  ],
  [
    game('anchor', { segments: [kite([1, 4]), kite([1, 3]), kite([4, 4])] }),
    [
      'anchor tur 1: parça 2: en az bir seçenek yanlış olmalı',
      'anchor tur 1: parça 3: options tekrarsız olmalı',
      'anchor tur 1: parça 3: kabul edilen bas yok (ok yaz ya da options değiştir)',
    ],
  ],
  [
    game('swap', {
      melody: [1, 3, 5, 8],
      bass: [
        { d: 1, len: 4 },
        { d: 5, len: 4 },
      ],
    }),
    [],
  ],
  [
    game('swap', {
      melody: [1, 3, 5, 8],
      bass: [
        { d: 1, len: 4 },
        { d: 5, len: 2 },
      ],
    }),
    ['swap tur 1: melody ve bass toplam uzunluğu eşit olmalı'],
  ],
])('%j: %j', (game, messages) => {
  expect(findings(game)).toEqual(messages)
})

// Shift 3 turns 3 2 1 into 6 5 4. That stays within 1-8, but 6 is not among the five degrees
// passed in.
it('refuses heights that the level lacks', () => {
  const level = { ...stamp, motif: [3, 2, 1], shifts: [0, 3] }
  expect(findings(game('stamp', level), undefined, [1, 2, 3, 4, 5])).toEqual([
    'stamp tur 1: shift 3 basamakta olmayan derece verir',
  ])
})

describe('stamps', () => {
  const sheet = { ...stamp, motif: [3, 2, 1], minUp: 1, endHome: true as const }

  it('are judged by the one furthest right, whatever the order of printing', () => {
    const stamps = [
      { start: 6, shift: 0 },
      { start: 0, shift: 2 },
    ]
    // Two stamps are down and the sheet asks for three, so the count is what fails.
    expect(stampResult(sheet, stamps)).toBe('count')
    expect(stampResult(sheet, [...stamps, { start: 3, shift: 0 }])).toBe('ok')
    // With all shifts set to 0 no stamp is raised, which breaks minUp 1.
    expect(
      stampResult(
        sheet,
        stamps.concat({ start: 3, shift: 0 }).map((s) => ({ ...s, shift: 0 })),
      ),
    ).toBe('up')
    // The stamp at column 6 is raised by 2 and ends on 3, not at home. The last one in the list
    // would end on 1, so judging by list order would wrongly give ok.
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
    // The placed stamp covers columns 3 to 5. Starts 1 and 5 would run into it, and a start at 7
    // would need column 9, one past the last.
    expect([-1, 0, 1, 5, 6, 7].filter((column) => stampFits(sheet, placed, column))).toEqual([0, 6])
  })

  it('offer only degrees that fit at every height', () => {
    const level: StampLevel = { ...stamp, own: {}, shifts: [-2, 0, 2] }
    // Degrees 1 and 2 drop out because shift -2 takes them below 1, and 7 and 8 because shift 2
    // takes them above 8.
    expect(ownMotifDegrees(level)).toEqual([3, 4, 5, 6])
  })
})

it('matches taps with the copies they catch', () => {
  const targets = [
    { startMs: 0, endMs: 1200 },
    { startMs: 2400, endMs: 3600 },
  ]
  const judge = (...taps: number[]) =>
    judgeHuntTaps(targets, [{ startMs: 5000, endMs: 6000 }], taps, 300)
  // Both taps are 200 ms outside a copy, one before its start and one after its end, and the
  // margin of 300 ms still lets them count.
  expect(judge(2200, 1400)).toEqual({ hit: [true, true], hits: 2, falseTaps: 0, trapTaps: 0 })
  // A second tap on a copy already caught is false. A tap on a trap counts both as a trap tap and
  // as a false one, hence 2 and 1.
  expect(judge(100, 200, 5500)).toEqual({ hit: [true, false], hits: 1, falseTaps: 2, trapTaps: 1 })
  expect(huntPassed(judge(100, 2400, 200))).toBe(true)
  // With both copies caught, one stray tap is forgiven and a second one is not.
  expect(huntPassed(judge(100, 2400, 200, 300))).toBe(false)
  expect(huntPassed(judge(100))).toBe(false)
})

it('forgives one note in four above an anchor', () => {
  // Over bass 1 only the 2 clashes, one note in four. With three notes no clash is forgiven, so
  // the next case accepts nothing until ok names an anchor itself.
  expect(anchorAccepted({ notes: [1, 3, 5, 2], options: [1, 4] })).toEqual([1])
  expect(anchorAccepted({ notes: [1, 3, 2], options: [1, 4] })).toEqual([])
  expect(anchorAccepted({ notes: [1, 3, 2], options: [1, 4], ok: [4] })).toEqual([4])
})
