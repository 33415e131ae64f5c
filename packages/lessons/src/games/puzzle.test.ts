/*
 * Tests the puzzle games in two ways. A table sends whole game objects through findings and
 * compares the exact messages in their order, while the later tests call the status, solution and
 * step functions directly on small levels. The shared level pieces below are valid on their own,
 * and cases spread them and override the one thing they want to break.
 */
import { describe, expect, it, test } from 'vitest'
import {
  climbMoves,
  endingStatus,
  type NestLevel,
  nestPathStatus,
  nestSolution,
  stepClass,
  type TrainLevel,
  trainStatus,
  type WagonKind,
} from '.'
import { type Finding, findings } from './findings'

/**
 * Stones 0, 1 and 2 form a triangle and stone 3 hangs on stone 2 alone. Only stone 0 carries a
 * home degree, so a walk of three hops can get home round the triangle.
 */
const ring = {
  stones: [1, 3, 5, 3],
  edges: [
    [0, 1],
    [1, 2],
    [2, 0],
    [2, 3],
  ],
  start: 0,
}
/**
 * Later fields win in the spread, so a case can replace the start or the edges of the ring.
 */
const nest = (level: object) => ({ kind: 'nest', levels: [{ ...ring, ...level }] })
const ending = {
  tunes: [
    [1, 3],
    [5, 3],
  ],
  endings: [1, 3, 5],
  home: 1,
}
/**
 * The tune gives the arrows up and down, so a wrong row with exactly these two repeats the right
 * answer and must be reported.
 */
const pick = { mode: 'pick', degrees: [1, 3, 5], tune: [1, 3, 1] }
/**
 * From 1, the lowest of the three degrees, a first arrow down leads nowhere, while up, up, down
 * can be played.
 */
const read = { mode: 'read', degrees: [1, 3, 5], start: 1 }

// A row holds the game, the expected messages and, where needed, a play. In the case whose edges
// make a plain chain, three hops can't end at the start, since a chain is only walked back in an
// even number of hops.
test.each<Finding>([
  [nest({ goal: 'steps', n: 3 }), []],
  [nest({ goal: 'loop' }), ['nest adımında play olmaz'], [1, 3]],
  [nest({ goal: 'loop', start: 4 }), ['nest turu 1: nest start taş sayısından büyük']],
  [
    nest({ goal: 'loop', start: 1 }),
    ['nest turu 1: nest loop için start ev taşı (1 ya da 8) olmalı'],
  ],
  [
    nest({
      goal: 'visit',
      k: 2,
      edges: [
        [0, 1],
        [1, 0],
        [1, 2],
      ],
    }),
    ['nest turu 1: nest kenarları tekrarsız olmalı'],
  ],
  [
    nest({
      goal: 'steps',
      n: 3,
      edges: [
        [0, 1],
        [1, 2],
        [2, 3],
      ],
    }),
    ['nest turu 1: nest hedefi bu haritada sağlanamaz'],
  ],
  [
    { kind: 'ending', levels: [ending, { ...ending, home: 2, endings: [1, 8, 1] }] },
    [
      'ending turu 2: ending endings tekrarsız olmalı',
      'ending turu 2: ending home ezgi sayısından az olmalı (biri uzakta kalmalı)',
      'ending turu 2: ending taşları arasında uzakta biten bir son yok',
    ],
  ],
  [
    { kind: 'train', levels: [{ track: 5, supply: { long: 0, short: 2, rest: 0 } }] },
    ['train turu 1: train kuralları bu rayda sağlanamaz'],
  ],
  [
    { kind: 'train', levels: [{ track: 5, match: ['long', 'long'] }] },
    [
      'train turu 1: train match ray uzunluğuna eşit olmalı',
      'train turu 1: train kuralları bu rayda sağlanamaz',
    ],
  ],
  [
    { kind: 'hold', levels: [{ seq: ['long', 'rest', 'rest'] }] },
    ['hold turu 1: hold seq en az iki ses içermeli'],
  ],
  [
    { kind: 'climb', levels: [{ ledges: [1, 3, 5], route: [1, 1, 4, 5] }] },
    [
      'climb turu 1: climb route çıkıntılarda olmalı',
      'climb turu 1: climb route yan yana aynı çıkıntıyı içeremez',
    ],
  ],
  [{ kind: 'arrows', levels: [{ ...read, arrows: ['up', 'up', 'down'] }] }, []],
  [
    { kind: 'arrows', levels: [{ ...read, arrows: ['down', 'up', 'up'] }] },
    ['arrows turu 1: arrows read okları bu derecelerle çalınamaz'],
  ],
  [
    {
      kind: 'arrows',
      levels: [
        {
          ...pick,
          wrong: [
            ['up', 'down'],
            ['up', 'up'],
          ],
        },
      ],
    },
    ['arrows turu 1: arrows seçenek satırları birbirinden farklı olmalı'],
  ],
])('%j: %j', (game, messages, play) => {
  expect(findings(game, play)).toEqual(messages)
})

describe('a walk over the nest', () => {
  const level = (goal: object) => ({ ...ring, ...goal }) as NestLevel

  it('must stand at home after exactly so many hops', () => {
    const steps = level({ goal: 'steps', n: 2 })
    // One hop of two made, so the walk is still under way although it stands away from home.
    expect(nestPathStatus(steps, [0, 1])).toEqual({ status: 'going' })
    expect(nestPathStatus(steps, [0, 1, 0])).toEqual({ status: 'ok' })
    // The second hop ends on stone 2, which has degree 5; the hops are used up, so the walk has to
    // start again.
    expect(nestPathStatus(steps, [0, 1, 2])).toEqual({ status: 'no', why: 'end', reset: true })
  })

  it('goes on when it comes home before enough visits', () => {
    const visit = level({ goal: 'visit', k: 2 })
    // The start itself is not a visit: this walk has come home once, not twice, and may go on
    // without a reset.
    expect(nestPathStatus(visit, [0, 1, 0])).toEqual({ status: 'no', why: 'few', reset: false })
    expect(nestPathStatus(visit, [0, 1, 0, 2, 0])).toEqual({ status: 'ok' })
  })

  it('comes back another way, and not too late', () => {
    const loop = level({ goal: 'loop' })
    // Going back over the edge it came by doesn't close a loop; the triangle does.
    expect(nestPathStatus(loop, [0, 1, 0])).toMatchObject({ why: 'sameWay' })
    expect(nestPathStatus(loop, [0, 1, 2, 0])).toEqual({ status: 'ok' })
    expect(nestSolution(loop)).toEqual([0, 1, 2, 0])
  })
})

it('tells what a train still lacks', () => {
  // The cases show the order of the answers. Too short a train is open and too long a train is
  // over, even when it begins with the wrong wagon; the first wagon and the rest are judged once
  // the track is exactly full.
  const level: TrainLevel = { track: 4, first: 'short', rest: true }
  const status = (...train: WagonKind[]) => trainStatus(level, train)
  expect(status('long')).toEqual({ status: 'open', free: 2 })
  expect(status('long', 'long', 'short')).toEqual({ status: 'no', why: 'over' })
  expect(status('long', 'short', 'rest')).toEqual({ status: 'no', why: 'first' })
  expect(status('short', 'short', 'long')).toEqual({ status: 'no', why: 'rest' })
  expect(status('short', 'rest', 'long')).toEqual({ status: 'ok' })
})

it('counts both homes among the endings', () => {
  const level = { ...ending, home: 1 }
  // The home count is already right here, yet the unfilled ending keeps the level open.
  expect(endingStatus(level, [1, null])).toBe('open')
  expect(endingStatus(level, [1, 8])).toBe('tooMany')
  expect(endingStatus(level, [3, 5])).toBe('tooFew')
  expect(endingStatus(level, [3, 8])).toBe('ok')
})

it('measures moves over the degrees in play', () => {
  // The box is unsorted on purpose for the result: 1 to 5 skips the 3 and is big, while 5 to 3 are
  // neighbours and make a plain step, whatever their distance as numbers.
  const box = [5, 1, 3]
  expect(stepClass(1, 5, box)).toBe('bigUp')
  expect(stepClass(5, 3, box)).toBe('down')
  expect(stepClass(4, 4, box)).toBe('same')
  expect(climbMoves([1, 3, 5, 1], box)).toEqual([
    { dir: 'up', kind: 'step' },
    { dir: 'up', kind: 'step' },
    { dir: 'down', kind: 'leap' },
  ])
})
