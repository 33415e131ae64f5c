/*
 * Checks the layout of pieces by writing bars as short strings, so that a whole bar can be
 * compared at a glance. `writtenBar` lays a piece out and writes the first measure only, while
 * `lossesOf` lists what the staff couldn't show. Rhythm comes first, then losses, spelling in keys
 * and comma signs, and the order of sections. The last test leaves the layout aside and asks which
 * staff a level may see.
 */
import type { Piece } from '@tuvo/kiremo'
import { type CatalogScale, scalesForLevel, timeOfCycle } from '@tuvo/theory'
import { expect, test } from 'vitest'
import { effectiveStaffMode, layoutStaff, type StaffItem, staffAvailability } from '.'
import { type Place, pieceOf } from './testPiece'

/** "C#4+E4:q.~" is a dotted quarter chord tied to the next, ":q" a rest. */
function written(item: StaffItem): string {
  const length = `:${item.dur}${'.'.repeat(item.dots)}`
  if (item.kind === 'rest') return length
  const keys = item.keys.map(
    ({ letter, accidental, octave }) => `${letter}${accidental ?? ''}${octave}`,
  )
  return `${keys.join('+')}${length}${item.tieToNext ? '~' : ''}`
}

function writtenBar(piece: Piece): string {
  return layoutStaff(piece).measures[0].items.map(written).join(' ')
}

const inCycle = (id: string) => ({ time: timeOfCycle(id) })
const lossesOf = (piece: Piece) => layoutStaff(piece).losses.map((loss) => loss.code)

test('a plain tune', () => {
  const tune = pieceOf([
    [60, 0, 2],
    [64, 2, 2],
    [67, 4, 4],
    [72, 8, 8],
  ])
  // In this bar two steps make an eighth, four a quarter and eight a half.
  expect(writtenBar(tune)).toBe('C4:8 E4:8 G4:q C5:h')
  expect(layoutStaff(tune)).toMatchObject({
    clef: 'treble',
    timeSignature: { num: 4, den: 4 },
    keySignature: { fifths: 0, accidentals: [] },
    measures: [{ section: 'A', beams: [[0, 1]] }],
  })
  expect(lossesOf(tune)).toEqual(['auto-beams-ties'])
  // `toBe` asks for the very same object: a new title doesn't touch the music, so the earlier
  // layout is used again.
  expect(layoutStaff({ ...tune, title: 'Same music' })).toBe(layoutStaff(tune))
})

// Places are pitch, step and length. In the first case the note runs from step 4 to 12 and is cut
// at 8 into two tied quarters. In the cycles c5, c6 and c9 a step is an eighth, so three steps
// make a dotted quarter and four a half. A note that runs past the bar loses the rest of its
// length: 9 steps from step 12 leave a quarter.
test.each<[string, Place[], Partial<Piece>, string]>([
  ['is cut at the half bar', [[60, 4, 8]], {}, ':q C4:q~ C4:q :q'],
  ['may fill the first three beats', [[60, 0, 12]], {}, 'C4:h. :q'],
  ['shows the beats it crosses', [[60, 2, 8]], {}, ':8 C4:8~ C4:q~ C4:8 :8 :q'],
  ['has its silence shown by beats in 6/8', [[60, 0, 3]], inCycle('c6'), 'C4:q. :q :8'],
  ['keeps the groups of an uneven bar', [[60, 0, 4]], inCycle('c9'), 'C4:h :h :8'],
  ['ends with the bar', [[60, 12, 9]], {}, ':h :q C4:q'],
  [
    'beyond the bar is left out',
    [
      [60, 0, 5],
      [60, 11, 2],
    ],
    inCycle('c5'),
    'C4:h~ C4:8',
  ],
  ['that is missing leaves one rest', [], inCycle('c6'), ':w'],
])('a note %s', (_, places, change, expected) => {
  expect(writtenBar(pieceOf(places, change))).toBe(expected)
})

test('what the staff cannot show is reported once, in the order found', () => {
  const unequal: Place[] = [
    [60, 0, 4],
    [64, 0, 2],
  ]
  // Two notes that begin together become one chord with the shorter length, here 2 steps.
  expect(writtenBar(pieceOf(unequal))).toMatch(/^C4\+E4:8 :8/)
  expect(lossesOf(pieceOf(unequal))).toEqual(['chord-length-mismatch'])

  const overlapping: Place[] = [
    [60, 0, 4],
    [64, 2, 2],
  ]
  // The first note would last until step 4, but ends where the next begins, at step 2.
  expect(writtenBar(pieceOf(overlapping))).toMatch(/^C4:8 E4:8 :q/)
  expect(lossesOf(pieceOf(overlapping))).toEqual(['overlap-truncated'])

  const swinging = { time: { ...timeOfCycle('c16'), swing: 0.3 } }
  expect(lossesOf(pieceOf([[60, 0, 4, { fine_cents: 12 }]], swinging))).toEqual([
    'swing',
    'fine-cents',
  ])
})

/**
 * These fill the last quarter of the bar and differ only in direction, which decides how the black
 * key before them is spelled.
 */
const down: Place = [48, 12, 4]
const up: Place = [96, 12, 4]
// The strings show only signs that the key doesn't already hold, so F sharp in G major is plain
// F4. An octave number belongs to the letter: on tonic 66, pitch 71 is C flat and written C5,
// although it sounds as B4. On tonic 68 the raised seventh is 67, a G that has to be written as F
// with a double sharp.
test.each<[string, Place[], Partial<Piece>, string]>([
  ['G major has its F sharp in the key', [[66, 0, 16]], { tonic: 67 }, 'F4:w'],
  ['and writes F natural', [[65, 0, 16]], { tonic: 67 }, 'Fn4:w'],
  ['up to a higher note: sharp', [[61, 8, 4], up], {}, ':h C#4:q C7:q'],
  ['down to a lower note: flat', [[61, 8, 4], down], {}, ':h Db4:q C3:q'],
  ['the leading note of A minor', [[80, 0, 16]], { scaleId: 'harmonic-minor', tonic: 69 }, 'G#5:w'],
  ['C flat is in the octave above', [[71, 0, 16]], { tonic: 66 }, 'C5:w'],
  ['a degree twice raised', [[67, 0, 16]], { scaleId: 'harmonic-minor', tonic: 68 }, 'F##4:w'],
  ['a spelling of the file', [[63, 0, 16, { spell: 'Eb4' }]], {}, 'Eb4:w'],
])('%s', (_, places, change, expected) => {
  expect(writtenBar(pieceOf(places, change))).toBe(expected)
})

test('a scale needs no sign beside its key signature but for its own altered note', () => {
  // Degrees count from 1: the raised seventh of harmonic minor and the fourth note of the blues
  // scale are expected to need a sign on every tonic.
  const alteredDegree: Record<string, number> = { 'harmonic-minor': 7, blues: 4 }
  const tempered = scalesForLevel('yazar', 'tr').filter((scale) => scale.system === 'edo12')
  const signsOf = ({ id, degrees }: CatalogScale, tonic: number) =>
    degrees.flatMap((step, i) => {
      const note = pieceOf([[tonic + step, 0, 16]], { scaleId: id, tonic })
      // A letter followed directly by its octave has no sign, so "F4:w" passes and "F#4:w" counts
      // as signed.
      const isSigned = !/^[A-G]-?\d/.test(writtenBar(note))
      return isSigned ? [i + 1] : []
    })
  for (const scale of tempered)
    for (let tonic = 60; tonic < 72; tonic += 1) {
      const expected = alteredDegree[scale.id] === undefined ? [] : [alteredDegree[scale.id]]
      expect(signsOf(scale, tonic), `${scale.id} on ${tonic}`).toEqual(expected)
    }
})

test('Rast is written with comma signs', () => {
  const rast = { pitchSystem: 'edo53', scaleId: 'rast', tonic: 0 } as const
  const note = (p: number) => pieceOf([[p, 0, 16]], rast)
  // Both signs are in the key, so B and F need none of their own when they follow it.
  expect(layoutStaff(note(0)).keySignature.accidentals).toEqual([
    { letter: 'B', accidental: 'aeu-b1', komas: -1 },
    { letter: 'F', accidental: 'aeu-#4', komas: 4 },
  ])
  // Pitches are commas here. 17 is the B of the key and stays plain, while 18, one comma higher,
  // needs a natural. 22 and -31 are 53 apart, so both are C, an octave from each other.
  const names = [17, 22, 18, 13, 20, -31].map((p) => writtenBar(note(p)))
  expect(names).toEqual(['B4:w', 'C5:w', 'Bn4:w', 'Aaeu-#44:w', 'Baeu-#14:w', 'C4:w'])
  // 20 lies two commas above B natural and gets only an approximate sign, which is reported.
  expect(lossesOf(note(20))).toEqual(['aeu-approx'])
  expect(layoutStaff(note(-40)).clef).toBe('bass')
})

test('the order is laid out, or one section alone', () => {
  const piece = pieceOf([[60, 0, 4]], { order: ['A', 'B', 'A'] })
  expect(
    layoutStaff(piece)
      .measures.map((measure) => measure.section)
      .join(''),
  ).toBe('ABA')
  // Choosing a section sets the order aside: B stands once in it, and one measure comes out.
  expect(layoutStaff(piece, { section: 'B' }).measures).toHaveLength(1)
})

test('each level sees the staff in its own way, or not at all', () => {
  // Level and pitch system both count: 'kutu' has no staff even in edo12, and 'yazar' none in
  // edo24.
  expect(staffAvailability('kutu', 'edo12').available).toBe(false)
  expect(staffAvailability('yazar', 'edo24').available).toBe(false)
  expect(staffAvailability('satir', 'edo12').faint).toBe(true)
  // The mode asked for is only a wish, and a level that doesn't offer it falls back to the aligned
  // staff.
  expect(effectiveStaffMode(staffAvailability('ravelo', 'edo12'), 'engraved')).toBe('aligned')
  expect(effectiveStaffMode(staffAvailability('kopru', 'edo12'), 'engraved')).toBe('engraved')
})
