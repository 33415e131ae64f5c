/*
 * Covers dictation from making up a question through scoring the answers to collecting questions
 * in a set. Questions are built from notes or from a piece and must pass the same validity check.
 * Random numbers are seeded, so exact notes can be expected. Most cases start from one valid
 * question, piece or set and change a single thing, so that a failure points to one rule.
 */
import { describe, expect, it, test } from 'vitest'
import { createPiece } from '../piece/create'
import { changePieceCycle } from '../piece/cycle'
import type { Piece } from '../piece/types'
import { seededRandom } from '../random'
import { type DictationSettings, generateDictationNotes } from './generate'
import {
  isValidDictationQuestion,
  playableSetItems,
  questionFromNotes,
  questionFromPiece,
  targetPieceForQuestion,
} from './question'
import { scoreDictation } from './score'
import { buildDictationSet, dictationSetSchema, formatPercentsSummary } from './set'

const settings: DictationSettings = { level: 'satir', scaleId: 'major', cycleId: 'c8' }
const note = (p: number, step: number, len = 1) => ({ p, step, len })

describe('a question that is made up', () => {
  // Makes a fresh generator for each call; a shared one would move on, and two calls with equal
  // settings would differ.
  const notesFor = (change: Partial<DictationSettings>, seed = 1) =>
    generateDictationNotes({ ...settings, ...change }, seededRandom(seed))

  it('is the same for the same seed and comes home', () => {
    expect(notesFor({})).toEqual([note(65, 0, 2), note(60, 2, 2), note(64, 4, 2), note(60, 6, 2)])
    // At this level asking for enrichment changes nothing, unlike at the level tested next.
    expect(notesFor({ enrich: true })).toEqual(notesFor({}))
  })

  it('has more notes where children are ready for them', () => {
    const lengthsOf = (cycleId: string) =>
      notesFor({ level: 'ravelo', cycleId, enrich: true }).map(({ len }) => len)
    // The lengths add up to the cycle in both cases: eight twos make 16, seven ones and a two make
    // 9.
    expect(lengthsOf('c16')).toEqual([2, 2, 2, 2, 2, 2, 2, 2])
    expect(lengthsOf('c9')).toEqual([1, 1, 1, 1, 1, 1, 1, 2])
  })

  it('is a rhythm on the home note at first', () => {
    // Goes through fifty seeds, since these rules must hold whatever the generator draws.
    for (let seed = 0; seed < 50; seed++) {
      const notes = notesFor({ level: 'kutu' }, seed)
      expect(notes[0]!.step).toBe(0)
      expect(notes.every(({ p, len }) => p === 60 && len <= 2)).toBe(true)
      expect(
        isValidDictationQuestion(questionFromNotes({ ...settings, level: 'kutu' }, notes)),
      ).toBe(true)
    }
  })
})

describe('the score', () => {
  const targets = [60, 62, 64, 65, 64, 62, 60, 60].map((p, step) => note(p, step))

  it('takes half a note off for one too many, and never goes below nothing', () => {
    // Six answers are right. The wrong 67 and the repeated first note are both extra, so 6 - 2 ×
    // 0.5 = 5 of 8, or 62.5, rounded to 63.
    const answers = [...targets.slice(0, 6), note(67, 0), targets[0]!]
    expect(scoreDictation(targets, answers)).toMatchObject({
      correct: 6,
      extra: 2,
      targetCount: 8,
      percent: 63,
      missed: targets.slice(6),
    })
    // One right and three extra would give 1 - 1.5, below nothing, so the result is held at 0.
    const wrong = [1, 2, 3].map((step) => note(72, step))
    expect(scoreDictation(targets, [targets[0]!, ...wrong]).percent).toBe(0)
    // Without targets there is nothing to divide by, and the answer must still be 0 and not NaN.
    expect(scoreDictation([], wrong).percent).toBe(0)
  })

  it('looks at lengths only when asked to', () => {
    // Right in pitch and step but two steps long where the target has one, so the last argument
    // decides whether it counts.
    const answers = [note(60, 0, 2)]
    expect(scoreDictation(targets, answers)).toMatchObject({ correct: 1, extra: 0 })
    expect(scoreDictation(targets, answers, true)).toMatchObject({ correct: 0, extra: 1 })
  })
})

describe('a question from outside', () => {
  // The second note ends exactly at step 8, the end of the cycle. The row that goes past the end
  // starts it one step later.
  const question = questionFromNotes(settings, [note(60, 0), note(64, 6, 2)])

  it.each([
    ['as it should be', {}, true],
    ['at a level without dictation', { level: 'yazar' as const }, false],
    ['at an unknown level', { level: 'expert' as never }, false],
    ['in a scale of another level', { scaleId: 'dorian' }, false],
    ['in a cycle that is not offered', { level: 'ravelo' as const, cycleId: 'c7' }, false],
    ['past the end', { notes: [note(64, 7, 2)] }, false],
    ['off the rows', { notes: [note(69, 0)] }, false],
    ['with a note twice', { notes: [note(64, 0), note(64, 0, 2)] }, false],
    ['without notes', { notes: [] }, false],
  ])('%s', (_, change, isValid) => {
    // Each row lays its change over the valid question. The doubled note differs in length, which
    // shows that pitch and step alone make two notes the same.
    expect(isValidDictationQuestion({ ...question, ...change })).toBe(isValid)
  })

  it('plays as it is written', () => {
    const piece = targetPieceForQuestion(question)
    expect(piece).toMatchObject({ time: { cycleSteps: 8 }, sections: { A: { bass: [] } } })
    // Turning the question into a piece and back must lose nothing, settings included.
    expect(questionFromPiece(piece, false)).toEqual({ ok: true, question })
  })
})

test('a piece that makes no question says why', () => {
  // Lays one change over a piece that does make a question, so the reason given belongs to that
  // change. The notes get a velocity, which pieces need and questions leave out.
  const reasonOf = (change: Partial<Piece>, notes = [note(60, 0)]) => {
    const melody = notes.map((each) => ({ ...each, vel: 96 }))
    const piece = { ...createPiece({ level: 'ravelo' }), sections: { A: { melody, bass: [] } } }
    const result = questionFromPiece({ ...piece, ...change }, true)
    return result.ok ? null : result.reason
  }
  const { time } = createPiece()
  // The unchanged piece must pass, or the reasons below would prove nothing.
  expect(reasonOf({})).toBeNull()
  expect(reasonOf({ level: 'tamkoma' })).toBe('level')
  expect(reasonOf({ time: { ...time, grouping: [8, 8] } })).toBe('cycle')
  expect(reasonOf({ tonic: 62 })).toBe('tonic')
  // A note off the scale is answered as empty, while a note that runs too long is answered as
  // invalid.
  expect(reasonOf({}, [note(61, 0)])).toBe('empty')
  expect(reasonOf({}, [note(60, 15, 2)])).toBe('invalid')
  // The cycle c7 can be set on a piece, yet it is not offered for dictation at this level.
  expect(reasonOf({ time: changePieceCycle(createPiece(), 'c7').time })).toBe('invalid')
})

test('a set holds its title, its questions and no child', () => {
  const question = questionFromNotes(settings, [note(60, 0)])
  // The blank title is replaced by the default one. The question in c7 may be stored in the set,
  // but is left out when the set is played.
  const set = buildDictationSet('  ', [question, { ...question, cycleId: 'c7' }])
  expect(set).toMatchObject({ v: 2, title: 'Dikte seti' })
  expect(playableSetItems(set)).toEqual([question])
  expect(() => buildDictationSet('Set', [])).toThrow()
  // An unknown field passes and is kept, whereas a key for a child's name makes the whole set
  // fail.
  expect(dictationSetSchema.parse({ ...set, colour: 'red' })).toHaveProperty('colour')
  expect(dictationSetSchema.safeParse({ ...set, child_name: 'x' }).error?.issues).toMatchObject([
    { path: ['child_name'], message: 'Çocuk adı alanı (child_name) yasaktır' },
  ])
})

test('the result line has a place for every question', () => {
  // A question without a result shows a dash and keeps its number, so the third stays S3.
  expect(formatPercentsSummary([80, null, 100])).toBe('S1 %80 · S2 — · S3 %100')
})
