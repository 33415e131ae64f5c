/*
 * Checks the theory package through its public index, using the real catalogue rather than made-up
 * rows. The expected numbers therefore depend on the tables: a changed default tonic, degree list
 * or reference frequency fails here even when the functions are untouched. The cases run from rows
 * and degrees through scale lookup and naming to pads and frequencies.
 */
import { expect, test } from 'vitest'
import {
  colorOfDegree,
  DEFAULT_CATALOG,
  degreeOfPitch,
  frequencyOf,
  hasDarkText,
  levelById,
  levelRows,
  noteNameFor,
  orderPadCells,
  padLayoutCells,
  pitchOfDegree,
  resolveScale,
} from '.'

// The level kopru lists seven degrees, so the five-note scale shows that surplus degrees are
// dropped before the upper tonic, 72, is added. The level yazar takes its degrees from the scale
// itself.
test.each([
  ['kutu', 'major', [60, 64, 67]],
  ['satir', 'minor', [69, 71, 72, 74, 76]],
  ['ravelo', 'major', [60, 62, 64, 65, 67, 69, 71, 72]],
  ['kopru', 'pentatonic-major', [60, 62, 64, 67, 69, 72]],
  ['yazar', 'blues', [69, 72, 74, 75, 76, 79, 81]],
])('rows of %s in %s', (level, scale, pitches) => {
  expect(levelRows(level, scale).map((row) => row.p)).toEqual(pitches)
})

test('the comma view has a row for each comma and marks those of the scale', () => {
  const rows = levelRows('tamkoma', 'rast')
  expect(rows).toHaveLength(53)
  expect(rows.filter((row) => row.inScale).map((row) => row.p)).toEqual([0, 9, 17, 22, 31, 40, 48])
  // toEqual ignores undefined keys but not extra ones, so this also shows that rows carry no
  // nearestLower.
  expect(rows[1]).toEqual({ degree: null, octave: 0, p: 1, inScale: false })
})

test('pitches have their degree on both sides of the tonic', () => {
  // One step below the tonic belongs to the octave beneath: offset -1 gives octave -1 and rest 11,
  // the seventh degree.
  expect(degreeOfPitch(59, 'major')).toEqual({ degree: 7, octave: -1, inScale: true })
  expect(degreeOfPitch(61, 'major')).toEqual({
    degree: 1,
    octave: 0,
    inScale: false,
    nearestLower: 1,
  })
  // Offset -31 lies in octave -1 with rest 22, which is the fourth entry of rast.
  expect(degreeOfPitch(-31, 'rast')).toMatchObject({ degree: 4, octave: -1, inScale: true })
  // These degrees match the major row, whose default tonic is 60; the description's own tonic must
  // still win, or 62 would be degree 2.
  expect(degreeOfPitch(62, { degrees: [0, 2, 4, 5, 7, 9, 11], tonic: 62 }).degree).toBe(1)
  // For pitches in the scale, degreeOfPitch and pitchOfDegree must undo each other, below the
  // tonic as well as above it.
  for (let p = 40; p < 90; p += 1) {
    const { degree, octave, inScale } = degreeOfPitch(p, 'blues')
    if (inScale) expect(pitchOfDegree(degree, octave, 'blues')).toBe(p)
  }
})

test('what a scale does not have is refused', () => {
  const outside = (degree: number) => new RangeError(`major: derece ${degree} yok (1–7)`)
  expect(() => pitchOfDegree(8, 0, 'major')).toThrow(outside(8))
  expect(() => pitchOfDegree(2.5, 0, 'major')).toThrow(outside(2.5))
  // One level for each row mode, as the refusal must come before the modes part.
  for (const level of ['kutu', 'tamkoma', 'yazar'])
    expect(() => levelRows(level, 'huseyni')).toThrow('huseyni: dizi değeri yok (TODO(kurucu))')
  expect(() => colorOfDegree(8)).toThrow('renk tablosunda derece yok: 8')
})

test('a description finds its scale, or becomes one', () => {
  const harmonic = resolveScale('harmonic-minor')
  const rast = resolveScale('rast')
  // The kind is not compared: equal degrees are enough to find the catalogue's own row, and toBe
  // demands that very object.
  expect(resolveScale({ kind: 'minor', degrees: harmonic.degrees })).toBe(harmonic)
  // The row huseyni has no degrees, so its id is passed over and the degrees lead to rast.
  expect(resolveScale({ id: 'huseyni', kind: 'makam', degrees: rast.degrees })).toBe(rast)
  // No row has these degrees, so one is built: without an id the kind becomes the id, and it also
  // selects the 53-step system.
  expect(resolveScale({ kind: 'makam', tonic: 9, degrees: [0, 5, 10, 20, 30] })).toMatchObject({
    id: 'makam',
    names: { tr: 'Özel', en: 'Custom' },
    system: 'edo53',
    octave: 53,
    defaultTonic: 9,
  })
})

// Pitch 61 is spelled by the scale: blues prefers flats, major falls back to a sharp. Letters have
// no name for a rast pitch, as only edo12 is spelled on the staff.
test.each([
  [61, 'major', 'solfege', 'Do♯'],
  [61, 'blues', 'solfege', 'Re♭'],
  [70, 'major', 'letters', 'A♯'],
  [-2, 'blues', 'letters', 'B♭'],
  [62, 'major', 'numbers', '2'],
  [61, 'major', 'numbers', '1↑'],
  [9, 'rast', 'makam', 'Dügâh'],
  [53, 'rast', 'makam', 'Rast'],
  [1, 'rast', 'makam', null],
  [0, 'rast', 'letters', null],
])('%i in %s is called by %s %s', (p, scale, naming, name) => {
  expect(noteNameFor(p, scale, naming)).toBe(name)
})

// The tonics are chosen for hard spellings. Harmonic minor on 68 needs F♯♯ to give its seventh
// degree a letter of its own. Major on 66 takes six flats, but lydian on 71, with the same
// signature pitch, takes six sharps so that its home note stays B.
test.each([
  ['minor', 60, 'C D E♭ F G A♭ B♭'],
  ['harmonic-minor', 68, 'G♯ A♯ B C♯ D♯ E F♯♯'],
  ['major', 66, 'G♭ A♭ B♭ C♭ D♭ E♭ F'],
  ['lydian', 71, 'B C♯ D♯ E♯ F♯ G♯ A♯'],
  ['pentatonic-major', 62, 'D E F♯ A B'],
  ['pentatonic-minor', 65, 'F A♭ B♭ C E♭'],
  ['blues', 64, 'E G A B♭ B D'],
])('the notes of %s on %i are called as they are written', (scale, tonic, names) => {
  const pitches = resolveScale(scale).degrees.map((step) => tonic + step)
  expect(pitches.map((p) => noteNameFor(p, scale, 'letters', 'en', tonic)).join(' ')).toBe(names)
})

test('pads lie as on an instrument', () => {
  const level = levelById('ravelo')
  const cells = padLayoutCells('grid4', level, resolveScale('major'))
  // Each grid row starts three scale steps above the one below, so neighbouring rows of four share
  // one pitch: 65 ends row 0 and begins row 1.
  const rowPitches = (row: number) => cells.filter((cell) => cell.row === row).map(({ p }) => p)
  expect(rowPitches(0)).toEqual([60, 62, 64, 65])
  expect(rowPitches(1)).toEqual([65, 67, 69, 71])
  expect(rowPitches(3)).toEqual([76, 77, 79, 81])
  expect(orderPadCells(cells).map((cell) => cell.p)[0]).toBe(76)
  // The last pad has index 3 · 7 + 7 = 28; with six degrees that is four octaves and a remainder
  // of 4, hence degree 5.
  expect(padLayoutCells('grid8', level, resolveScale('blues')).at(-1)).toMatchObject({
    degree: 5,
    octave: 4,
  })
  expect(() => padLayoutCells('single', levelById('tamkoma'), resolveScale('rast'))).toThrow(
    'tek sıra pad düzeni tam koma görünümünde yok',
  )
})

// Each system counts from its own reference: comma 0 is 392 Hz, so comma 9 is 392 · 2^(9/53),
// about 440.97 Hz.
test.each([
  [60, 'edo12', 261.625565],
  [9, 'edo53', 440.965252],
  [4, 'edo24', 293.664807],
])('pitch %i of %s sounds at %f Hz', (p, system, hertz) => {
  expect(frequencyOf(p, system)).toBeCloseTo(hertz, 6)
})

test('only the lime stone has dark text', () => {
  expect(DEFAULT_CATALOG.colors.filter(hasDarkText).map((color) => color.id)).toEqual(['limon'])
})
