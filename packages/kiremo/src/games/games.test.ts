/*
 * Checks the two listening games with exact pitches. The tune cases share 200 seeded tunes, so
 * their counts repeat on each run. The duet cases first use a five-row frame made by hand, then
 * one derived from a real piece, whose open section is B.
 */
import { describe, expect, it } from 'vitest'
import { createPiece } from '../piece/create'
import { seededRandom } from '../random'
import {
  answerPhrase,
  answerShift,
  type DuetFrame,
  duetFrame,
  duetPiece,
  phrasePiece,
} from './duet'
import { homeGameMelody, isHomeAnswerCorrect } from './homeTune'

describe('a tune that comes home or not', () => {
  const tunes = Array.from({ length: 200 }, (_, seed) =>
    homeGameMelody('kutu', 'major', undefined, seededRandom(seed)),
  )

  it('draws its notes in a fixed order', () => {
    // The first draw, 0.7, is not below 0.5, so 0.6 picks a row other than home (74). Then 0.4 and
    // 0.9 pick the middle notes, and 0.2 chooses home without a further draw. A value left over
    // would mean that a draw was skipped.
    const draws = [0.7, 0.6, 0.4, 0.9, 0.2]
    const tune = homeGameMelody('satir', 'minor', undefined, () => draws.shift()!)
    expect(tune).toEqual({ pitches: [74, 72, 76, 69], degrees: [4, 3, 5, 1], isHome: true })
    expect(draws).toEqual([])
  })

  it('ends on the home note exactly when it comes home', () => {
    for (const { degrees, isHome } of tunes) {
      expect(degrees).toHaveLength(4)
      expect(degrees[3] === 1).toBe(isHome)
    }
    // The last note is home with a chance of one half, so about 100 of 200 are expected.
    const homes = tunes.filter(({ isHome }) => isHome).length
    expect(homes).toBeGreaterThan(70)
    expect(homes).toBeLessThan(130)
  })

  it('knows the right answer', () => {
    const tune = { pitches: [], degrees: [], isHome: false }
    expect(isHomeAnswerCorrect(tune, 'away')).toBe(true)
    expect(isHomeAnswerCorrect(tune, 'home')).toBe(false)
  })
})

describe('a duet', () => {
  const frame: DuetFrame = { rows: [60, 62, 64, 65, 67], homeP: 60, cycleSteps: 8 }
  const phraseOf = (...pitches: number[]) =>
    pitches.map((p, index) => ({ p, step: index * 2, len: 2 }))
  const answerTo = (phrase: ReturnType<typeof phraseOf>, retries = 0, on = frame) =>
    answerPhrase(phrase, on, retries).notes.map(({ p }) => p)

  it('moves the notes another way with each try', () => {
    expect([0, 1, 2, 3, 4, 5, -2, 2.9].map(answerShift)).toEqual([1, -1, 2, -2, 3, -3, 1, 2])
    const phrase = phraseOf(60, 64, 67, 62)
    // With a shift of 1, 60 and 64 go up to 62 and 65. The top note 67 can't rise and turns back
    // to 65, and the last note becomes home.
    expect(answerTo(phrase)).toEqual([62, 65, 65, 60])
    expect(answerTo(phrase, 1)).toEqual([62, 62, 65, 60])
    expect(answerTo(phraseOf(65, 65), 2)).toEqual([67, 60])
    expect(answerTo(phrase, 0, { ...frame, rows: [60] })).toEqual([60])
  })

  it('answers only what lies on the rows and inside the cycle', () => {
    // 61 is on no row, and the note at step 7 would end at 9, beyond the 8 steps. That leaves 64
    // as the last note kept, so it turns into home at its own step 2.
    const phrase = [...phraseOf(61, 64), { p: 62, step: 7, len: 2 }]
    expect(answerPhrase(phrase, frame).notes).toEqual([{ p: 60, step: 2, len: 2 }])
    expect(answerTo(phraseOf(61, 63))).toEqual([])
  })

  const own = {
    ...createPiece({ level: 'ravelo' }),
    sections: {
      B: { melody: [{ p: 61, step: 0, len: 1, vel: 40, art: ['x'] }], bass: [] },
      C: { melody: [], bass: [{ p: 48, step: 0, len: 4, vel: 80 }] },
    },
    order: ['B' as const, 'C' as const],
    current: 'B' as const,
  }

  it('answers every note that the level can write, also the upper home', () => {
    const frameOfOwn = duetFrame(own)!
    expect(frameOfOwn).toEqual({
      rows: [60, 62, 64, 65, 67, 69, 71, 72],
      homeP: 60,
      cycleSteps: 16,
    })
    expect(answerTo(phraseOf(72, 71, 72), 0, frameOfOwn)).toEqual([71, 72, 60])
  })

  it("becomes a piece of question and answer, and leaves the child's own piece as it was", () => {
    const before = structuredClone(own)
    const joined = duetPiece(own, [{ p: 60, step: 0, len: 1 }], 'İkimiz')
    expect(joined).toMatchObject({ title: 'İkimiz', order: ['A', 'B'], current: 'A' })
    // A takes the melody of the open section B, with velocity 96 in place of 40 and without its
    // `art`. The pitch 61 stays, since joining doesn't filter by the frame.
    expect(joined.sections).toEqual({
      A: { melody: [{ p: 61, step: 0, len: 1, vel: 96 }], bass: [] },
      B: { melody: [{ p: 60, step: 0, len: 1, vel: 96 }], bass: [] },
    })
    expect(phrasePiece(own, [])).toMatchObject({ order: ['B'], current: 'B' })
    expect(own).toEqual(before)
  })
})
