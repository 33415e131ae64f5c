import { levelRows, type PitchRow } from '@tuvo/theory'
import { describe, expect, test } from 'vitest'
import { columnCenter, ledgerSteps, staffGeometry, stepAt } from './geometry'
import { buildStaffMap } from './staffMap'

const mapOf = (scale: string, tonic: number) =>
  buildStaffMap(levelRows('ravelo', scale, tonic), scale)

test('the major scale from middle C stands where every child learns it', () => {
  const map = mapOf('major', 60)
  expect(map).toMatchObject({ clef: 'treble', tonic: 60, keySig: [], lo: -2, hi: 5 })
  expect(map.degrees.map(map.stepOf)).toEqual([-2, -1, 0, 1, 2, 3, 4, 5])
  expect(map.degreeAt(5)).toBe(8)
  expect(map.degreeAt(6)).toBeUndefined()
})

describe('the key signature', () => {
  const sharps = { treble: [8, 5, 9, 6, 3, 7, 4], bass: [6, 3, 7, 4, 1, 5, 2] }
  const flats = { treble: [4, 7, 3, 6, 2, 5, 1], bass: [2, 5, 1, 4, 0, 3, -1] }
  test.each([
    ['major', 66, 'treble', 'b', 6],
    ['minor', 66, 'treble', '#', 3],
    ['major', 47, 'bass', '#', 5],
    ['major', 46, 'bass', 'b', 2],
  ] as const)('of %s on %i, in the %s clef', (scale, tonic, clef, accidental, count) => {
    const map = mapOf(scale, tonic)
    const steps = (accidental === '#' ? sharps : flats)[clef].slice(0, count)
    expect(map.clef).toBe(clef)
    expect(map.keySig).toEqual(steps.map((step) => ({ accidental, step })))
    expect(map.degrees.map((degree) => map.spell(degree)?.accidental)).toEqual(Array(8).fill(null))
  })
})

test.each([
  ['a raised seventh', 'harmonic-minor', 57, 7, { letter: 'G', accidental: '#' }],
  ['one that the signature lowers', 'harmonic-minor', 63, 7, { letter: 'D', accidental: 'n' }],
  ['one that the signature raises', 'harmonic-minor', 68, 7, { letter: 'F', accidental: '##' }],
  // The octave follows the letter, not the sound
  ['C flat', 'major', 66, 4, { letter: 'C', octave: 5, accidental: null }],
  ['B sharp', 'harmonic-minor', 61, 7, { letter: 'B', octave: 4, accidental: '#' }],
])('%s is written as it should', (_, scale, tonic, degree, key) => {
  expect(mapOf(scale, tonic).spell(degree)).toMatchObject(key)
})

test('a scale of five degrees climbs the ladder from C', () => {
  const map = mapOf('pentatonic-major', 60)
  expect(map.degrees.map((degree) => map.spell(degree)?.letter).join('')).toBe('CDEFGC')
})

test.each([
  ['a mean just below middle C', 'major', [59.8, 60], 'bass'],
  ['a mean of middle C', 'major', [59, 61], 'treble'],
  ['a makam, whose pitches count in commas', 'rast', [0, 9], 'treble'],
])('%s', (_, scale, pitches, clef) => {
  const rows: PitchRow[] = pitches.map((p, i) => ({ p, degree: i + 1, octave: 0, inScale: true }))
  expect(buildStaffMap(rows, scale).clef).toBe(clef)
})

test('without pads there is an empty treble staff', () => {
  const map = buildStaffMap([], 'major')
  expect(map).toMatchObject({ clef: 'treble', lo: 0, hi: 8, degrees: [] })
  expect(map.stepOf(1)).toBeUndefined()
})

test('the drawing has room for ledger lines and the key signature', () => {
  const plain = mapOf('major', 60)
  const geometry = staffGeometry(plain, 4)
  expect(geometry).toMatchObject({ topStep: 9, bottomStep: -3, left: 66, width: 274, height: 140 })
  expect(geometry.y(9)).toBe(4)
  expect(columnCenter(plain, 1)).toBe(66 + 72)
  expect(staffGeometry(mapOf('minor', 66), 1).left).toBe(66 + 3 * 18)
})

test.each([
  ['above the staff', -0.4, 5],
  ['on the middle line', 59 / 140, 4],
  ['below the staff', 1.2, -2],
])('a finger %s touches a step with a stone', (_, share, step) => {
  const map = mapOf('major', 60)
  expect(stepAt(map, staffGeometry(map, 4), share)).toBe(step)
})

test.each([
  [-4, [-2, -4]],
  [-1, []],
  [4, []],
  [11, [10]],
])('a head on step %i has ledger lines at %j', (step, lines) => {
  expect(ledgerSteps(step)).toEqual(lines)
})
