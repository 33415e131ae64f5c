/*
 * Tests the way from file to piece and back, mostly with richFile, whose contents are richer than
 * the editor can show. The first group covers reading: sections, overlaps, skipped notes and
 * refusals. The second covers writing and the full round trip, and the last tests cover what
 * happens to notes and carried tracks when a piece is edited between the two.
 */
import { describe, expect, it, test } from 'vitest'
import { createPiece, firstPiece } from '../piece/create'
import { changePieceCycle } from '../piece/cycle'
import { placeNote } from '../piece/edit'
import { appendToOrder, removeFromOrder } from '../piece/sections'
import { richFile } from './fixture'
import { pieceToFile, serializePieceJson } from './fromPiece'
import { canonicalizeKiremoFile } from './read'
import { pieceFromFile } from './toPiece'

describe('a file becomes a piece', () => {
  it('with a section for each letter and all that the editor has no place for', () => {
    const piece = pieceFromFile(richFile(), { id: 'mine' })
    expect(piece).toMatchObject({ id: 'mine', title: 'Köprü', authorCode: 'OGR-07', tonic: 60 })
    expect(piece).toMatchObject({ order: ['A', 'B', 'A'], current: 'A', level: 'ravelo' })
    // Steps become relative to their section: the 69 at step 9 lands on step 1 of B, which starts
    // at 8. The third section repeats A, and the first A decides its notes, so the 71 at step 16
    // doesn't appear. Notes without a velocity get 96.
    expect(piece.sections).toEqual({
      A: {
        melody: [
          { p: 60, step: 0, len: 2, vel: 80, fine_cents: -5 },
          { p: 64, step: 2, len: 2, vel: 96, art: ['staccato'], lyric: 'la', spell: 'E4' },
        ],
        bass: [],
      },
      B: {
        melody: [{ p: 69, step: 1, len: 1, vel: 96, extras: { glow: 3 } }],
        bass: [{ p: 48, step: 0, len: 8, vel: 96 }],
      },
    })
  })

  it('with one note of a pitch at a time', () => {
    const file = richFile()
    // Two notes of pitch 60 now start at step 0, with lengths 2 and 6. They become one, which ends
    // at step 3 because the next 60 begins there.
    file.tracks[1]!.events.push({ step: 0, len: 6, p: 60 }, { step: 3, len: 1, p: 60 })
    const places = pieceFromFile(file).sections.A!.melody.map(({ p, step, len }) => [p, step, len])
    expect(places).toEqual([
      [60, 0, 3],
      [64, 2, 2],
      [60, 3, 1],
    ])
  })

  it('skipping what its level cannot show', () => {
    const file = richFile()
    file.tracks[1]!.events.push({ step: 4, len: 1, p: 61 })
    expect(pieceFromFile(file).skippedEvents).toBe(1)
    expect(pieceFromFile(file, { level: 'kutu' }).skippedEvents).toBe(3)
    // With nothing skipped the count is absent, not 0.
    expect(pieceFromFile(file, { level: 'yazar' }).skippedEvents).toBeUndefined()
  })

  it('with whole cycles when it names no sections', () => {
    const { time, ...file } = richFile()
    const { sections: _, ...plainTime } = time
    // Events reach up to step 24, which makes three cycles of 8.
    expect(pieceFromFile({ ...file, time: plainTime }).order).toEqual(['A', 'B', 'C'])
    // Names give their letter after trimming and in either case, so 'A2' is A and ' b' is B.
    // 'Giriş' gives no section, so A starts at step 8 and its first note is the 69 from step 9.
    const named = ['Giriş', 'A2', ' b'].map((name, index) => ({
      name,
      start: index * 8,
      length: 8,
    }))
    const piece = pieceFromFile({ ...file, time: { ...time, sections: named } })
    expect(piece.order).toEqual(['A', 'B'])
    expect(piece.sections.A!.melody[0]!.p).toBe(69)
  })

  it('with its only pitched track as melody and bass', () => {
    const file = richFile()
    // Takes out the lead, which leaves drums and bass. The bass track then has to serve as the
    // melody too.
    file.tracks.splice(1, 1)
    const { A, B } = pieceFromFile(file).sections
    expect([A!.melody, B!.melody]).toEqual([A!.bass, B!.bass])
    expect(B!.bass).toHaveLength(1)
  })

  it('read-only when its steps are too fine', () => {
    const file = richFile()
    file.time.step_value = '1/24'
    const readOnlyReason = 'unsupported-step-value'
    expect(pieceFromFile(file)).toMatchObject({ readOnly: true, readOnlyReason })
  })

  it('not when the catalogue lacks its scale, whatever the scale is called', () => {
    // A blues scale does exist, as the round trip below shows, but not with these degrees. The
    // name alone must not make it match.
    const scale = { kind: 'blues', tonic: 60, degrees: [0, 1, 2, 3, 4] }
    expect(() => pieceFromFile({ ...richFile(), scale })).toThrow('Bilinmeyen dizi: blues')
  })
})

describe('a piece becomes a file', () => {
  it('that gives the same piece back', () => {
    const piece = pieceFromFile(richFile())
    const file = pieceToFile(piece)
    // Compares the whole piece, so anything lost or changed on the way out would show here.
    expect(pieceFromFile(file)).toEqual(piece)
    expect(file).toMatchObject({ colour: 'green', pitch_system: { type: 'edo12' } })
    expect(file.pitch_system).not.toHaveProperty('ref_hz')
    // Melody and bass are written first and the carried tracks after them, although drums came
    // first in the fixture.
    expect(file.tracks.map(({ id }) => id)).toEqual(['lead', 'low', 'drums'])
  })

  it('as text that is ready for a download', () => {
    const text = serializePieceJson({ ...firstPiece(), title: '' })
    expect(text).toMatch(/^\{\n {2}"format": "tuvo-kiremo",\n {2}"version": "0.1.0",/)
    const file = canonicalizeKiremoFile(JSON.parse(text))
    // Reading the text and writing it again must change nothing, not even the order of keys.
    expect(serializePieceJson(file)).toBe(text)
    expect(file.meta).toMatchObject({ title: 'Adsız parça', author_code: null })
    expect(file.time.sections).toEqual([])
    expect(file.scale).toEqual({
      kind: 'major',
      tonic: 60,
      degrees: [0, 2, 4, 5, 7, 9, 11],
      variable: {},
    })
    // The key has to be absent, not null, when the piece has no usul.
    expect(text).not.toContain('usul')
  })

  it.each(['harmonic-minor', 'dorian', 'pentatonic-minor', 'blues', 'rast', 'maqam-bayati'])(
    'in %s',
    (scaleId) => {
      const piece = createPiece({ scaleId })
      expect(pieceFromFile(pieceToFile(piece))).toMatchObject({
        scaleId,
        pitchSystem: piece.pitchSystem,
      })
    },
  )
})

test('notes that a shorter cycle hides stay out of the file', () => {
  const long = placeNote(createPiece(), { p: 60, step: 6, len: 4 })
  const piece = placeNote(long, { p: 62, step: 12, len: 1 })
  // In a cycle of 8, the note at step 6 is cut from length 4 to 2 and the one at step 12 is
  // hidden. Playing A twice puts the cut note at 6 and at 6 + 8 = 14.
  const file = pieceToFile(appendToOrder(changePieceCycle(piece, 'c8'), 'A'))
  expect(file.tracks[0]!.events.map(({ step, len }) => [step, len])).toEqual([
    [6, 2],
    [14, 2],
  ])
})

test('carried tracks lose only the events that no longer fit', () => {
  const piece = pieceFromFile(richFile())
  const drumsOf = (changed: typeof piece) =>
    pieceToFile(changed).tracks.find(({ id }) => id === 'drums')!.events.length
  expect(drumsOf(piece)).toBe(2)
  // Two sections of 8 end at step 16, so the snare at step 20 is dropped and the kick at 0 stays.
  expect(drumsOf(removeFromOrder(piece, 2))).toBe(1)
  // Three cycles of 6 end at step 18, which also leaves out the snare.
  expect(drumsOf(changePieceCycle(piece, 'c6'))).toBe(1)
})

test('a piece stays writable when a bass joins eight tracks', () => {
  const file = richFile()
  const drums = file.tracks[0]!
  // The lead and seven drum tracks make eight, none of them a bass. The bass placed below would be
  // a ninth, yet the written file must hold eight.
  file.tracks = [file.tracks[1]!, ...Array.from({ length: 7 }, () => drums)]
  const piece = placeNote(pieceFromFile(file), { p: 48, step: 0, len: 1 }, 'bass')
  expect(pieceToFile(piece).tracks).toHaveLength(8)
})
