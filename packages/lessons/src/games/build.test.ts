/*
 * Runs game objects, some with a tune, through the findings and compares the messages they give.
 * The rows vary a few valid base games, so a changed field points to the rule behind a message. A
 * separate test asks the tower rule directly whether a chord is accepted.
 */
import { expect, it, test } from 'vitest'
import { type TowerGame, towerChoiceOk } from '.'
import { type Finding, findings } from './findings'

const tower = { kind: 'tower', task: 'find', degrees: [1, 3, 5], target: [1, 3] }
const calm = { kind: 'tower', task: 'calm', degrees: [1, 2, 3], allow: [2] }
/**
 * Each scene names one dial, which leaves the other free. Naming both, as a row below does with
 * slow and low, leaves one combination and is reported.
 */
const rain = { id: 'rain', accept: { speed: ['slow'] } }
const party = { id: 'party', accept: { speed: ['fast'] } }
const hill = { id: 'hill', accept: { height: ['high'] } }
const story = {
  kind: 'story',
  degrees: [1, 2, 3, 4],
  dials: ['speed', 'height'],
  scenes: [rain, party, hill],
}
const carpet = { kind: 'pattern', degrees: [1, 3, 5], cols: 4, rows: 1 }
/**
 * The cell 1, 3 fills four squares as 1, 3, 1, 3. Gap 0 still leaves a 1 in view, while gaps 0 and
 * 2 hide both.
 */
const fill = { ...carpet, task: 'fill', cell: [1, 3], gaps: [0] }
const design = { ...carpet, task: 'design', len: 2 }
const hear = { kind: 'canon', task: 'hear', ask: 'late', offset: 1, other: 2 }
const fit = { kind: 'canon', task: 'fit', offsets: [1, 2], ok: [1] }
const make = { kind: 'canon', task: 'make', write: 4, degrees: [1, 3, 5], offset: 2 }
/**
 * Four notes long, so an entry at 4 is already too late for the canon rows.
 */
const tune = [1, 3, 5, 3]

// A row holds the game, its expected messages and, where needed, the tune.
test.each<Finding>([
  [tower, []],
  [
    { ...tower, size: 3 },
    ['tower size target uzunluğuyla aynı olmalı', 'tower kuralı degrees ile sağlanamıyor'],
  ],
  [calm, []],
  [{ ...calm, allow: [3, 4] }, ['tower kuralı degrees ile sağlanamıyor']],
  [
    { kind: 'tower', task: 'home', degrees: [2, 3, 8] },
    ['tower home: contains degrees içinde olmalı'],
  ],
  [story, []],
  [
    { ...story, scenes: [{ ...rain, accept: { speed: ['slow'], height: ['low'] } }, party, hill] },
    ['story rain: en az iki kabul edilen birleşim olmalı'],
  ],
  [
    { ...story, scenes: [rain, party, { id: 'hill', accept: { dir: ['up'] } }] },
    ['story hill: accept dials dışında'],
  ],
  [fill, []],
  [fill, ['pattern fill adımında play olmaz'], tune],
  [
    { ...fill, gaps: [0, 2] },
    ['pattern gaps: hücrenin her taşı halıda en az bir kez görünür kalmalı'],
  ],
  [
    { ...fill, cell: [1, 3, 5], gaps: [3], unit: 2 },
    [
      'pattern halı hücrenin en az iki katı olmalı',
      'pattern fill adımında len, startOn, noRepeat, unit olmaz',
    ],
  ],
  [design, [], tune],
  [
    { ...design, len: 3, startOn: 4 },
    [
      'pattern startOn degrees içinde olmalı',
      'pattern halı len değerinin en az iki katı olmalı',
      'pattern design için en az 2 çalan notalı play gerekir',
    ],
  ],
  [hear, [], tune],
  [{ ...hear, other: 4 }, ['canon other nota sayısından küçük olmalı'], tune],
  [fit, [], tune],
  [{ ...fit, ok: [1, 2] }, ['canon fit: en az bir seçenek yanlış olmalı'], tune],
  [make, []],
  [
    { ...make, write: undefined },
    [
      'canon make için write, degrees ve offset gerekir',
      'canon make adımında play, ask, other, offsets, ok olmaz',
    ],
    [1, 0, 9],
  ],
  [{ kind: 'clap', pattern: [4, -4] }, ['clap en az iki vuruş içermeli']],
])('%j: %j', (game, messages, play) => {
  // The comparison covers the whole list, so an extra message or another order fails too.
  expect(findings(game, play)).toEqual(messages)
})

it('judges a chord by its task and its size', () => {
  const tense: TowerGame = { kind: 'tower', task: 'tense', degrees: [1, 2, 3, 5], allow: [1] }
  // The same three notes pass with size 3 and fail below without a size.
  expect(towerChoiceOk({ ...tense, size: 3 }, [1, 2, 5])).toBe(true)
  expect(towerChoiceOk({ ...tense, size: 3 }, [1, 3, 5])).toBe(false)
  expect(towerChoiceOk(tense, [1, 2, 5])).toBe(false)
  const home: TowerGame = { kind: 'tower', task: 'home', degrees: [2, 3, 8] }
  // Here 8 is enough for the home task, although the degrees hold no 1.
  expect(towerChoiceOk(home, [2, 8])).toBe(true)
})
