/*
 * Checks writing and reading MIDI against each other, and the written bytes and events on their
 * own. Most cases build a piece from triples of pitch, step and length, write it, and read or
 * import the result. Import takes a single melody on the keys of the chosen scale, so the other
 * cases expect a refusal or a warning.
 */
import { expect, test } from 'vitest'
import { createPiece } from '../piece/create'
import type { Piece, PieceNote } from '../piece/types'
import { seededRandom } from '../random'
import { trackMidiEvents } from './events'
import { readMidiFile, readVarLength } from './read'
import { pieceFromMidi } from './toPiece'
import { writeMidiFile, writeVarLength } from './write'

type Notes = [p: number, step: number, len: number][]

const notesOf = (notes: Notes): PieceNote[] =>
  notes.map(([p, step, len]) => ({ p, step, len, vel: 96 }))

function pieceOf(melody: Notes, more: Partial<Piece> = {}, bass: Notes = []): Piece {
  const sections = { A: { melody: notesOf(melody), bass: notesOf(bass) } }
  return { ...createPiece({ title: 'Ezgi' }), sections, ...more }
}

const choice = { id: 'new', title: 'Ezgi', scaleId: 'major', tonic: 60 }
const importOf = (piece: Piece) => pieceFromMidi(writeMidiFile(piece).bytes, choice)
const hex = (bytes: ArrayLike<number>) =>
  Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join(' ')

test('writes a file that any program reads', () => {
  const { bytes } = writeMidiFile(pieceOf([[60, 0, 4]]))
  // The header gives 480 ticks per quarter note and two tracks. The first holds the tempo,
  // 0x0b71b0 or 750000 microseconds per quarter (80 a minute), the 4/4 signature and the marker A.
  // In the second, `83 60` is a wait of 480 ticks, the four steps of the note.
  expect(hex(bytes)).toBe(
    [
      '4d 54 68 64 00 00 00 06 00 01 00 02 01 e0',
      '4d 54 72 6b 00 00 00 18 00 ff 51 03 0b 71 b0 00 ff 58 04 04 02 18 08 00 ff 06 01 41 00 ff 2f 00',
      '4d 54 72 6b 00 00 00 0d 00 90 3c 60 83 60 80 3c 00 00 ff 2f 00',
    ].join(' '),
  )
})

test.each([
  [0, '00'],
  [127, '7f'],
  [128, '81 00'],
  [480, '83 60'],
])('length %i is written as %s', (value, written) => {
  expect(hex(writeVarLength(value))).toBe(written)
  expect(readVarLength(Uint8Array.from(writeVarLength(value)), 0).value).toBe(value)
})

test('a melody comes back note for note, section for section', () => {
  const played = pieceOf(
    [
      [60, 0, 4],
      [64, 4, 4],
      [64, 8, 4],
    ],
    { order: ['A', 'A'] },
  )
  // The order plays A twice, so three notes become six. The file holds the played result, and the
  // repeat returns as a section B of its own.
  const read = importOf(played)
  expect(read).toMatchObject({
    ok: true,
    stats: { total: 6, imported: 6, offGrid: 0, clipped: 0 },
    warnings: [],
    piece: { id: 'new', title: 'Ezgi', order: ['A', 'B'], sections: played.sections },
  })
})

test('pitches between the keys are bent, each on a channel of its own but never on the drums', () => {
  const rast = pieceOf([[9, 0, 4]], { pitchSystem: 'edo53', scaleId: 'rast', tonic: 0 })
  const bends = trackMidiEvents(rast, 'melody').map(({ data }) => hex(data))
  // The wheel value is 0x41 * 128 + 0x1b = 8347, which is 155 above the centre. With a range of
  // two semitones that is about 4 cents above key 69.
  expect(bends.slice(0, 2)).toEqual(['e1 1b 41', '91 45 60'])
  const chord = Array.from({ length: 17 }, (_, i): Notes[number] => [i * 3, 0, 4])
  const used = trackMidiEvents(
    { ...rast, sections: { A: { melody: notesOf(chord), bass: [] } } },
    'melody',
  )
    .filter(({ data }) => data[0]! >> 4 === 9)
    .map(({ data }) => data[0]! & 15)
  // Fourteen channels serve 17 notes that start together, so three must share; the set hides the
  // repeats. Index 9 is missing because it belongs to the drums.
  expect(new Set(used)).toEqual(new Set([1, 2, 3, 4, 5, 6, 7, 8, 10, 11, 12, 13, 14, 15]))
  expect(readMidiFile(writeMidiFile(rast).bytes).notes[0]!.hz).toBeCloseTo(440.965, 1)
})

test('a bass leaves the channels of the melody alone', () => {
  const comma = { pitchSystem: 'edo53', scaleId: 'rast', tonic: 0 } as const
  const melody: Notes = [
    [17, 0, 4],
    [9, 4, 4],
    [26, 4, 4],
  ]
  // The melody's second note reuses channel 1, which is free again at step 4, and the third takes
  // channel 2. The long bass must therefore get 3, or its bend would change with theirs.
  const { notes } = readMidiFile(writeMidiFile(pieceOf(melody, comma, [[-44, 0, 16]])).bytes)
  expect(notes.map(({ channel, step }) => [channel, step])).toEqual([
    [3, 0],
    [1, 0],
    [1, 4],
    [2, 4],
  ])
})

test.each<[string, Piece, object]>([
  [
    'chords',
    pieceOf([
      [60, 0, 4],
      [64, 2, 4],
    ]),
    { error: { kind: 'midi-polyphonic' } },
  ],
  [
    'a bass under a melody',
    pieceOf([[60, 0, 4]], {}, [[48, 0, 4]]),
    { error: { kind: 'midi-polyphonic' } },
  ],
  [
    'notes outside the scale',
    pieceOf([[61, 0, 4]]),
    { error: { kind: 'midi-empty', stats: { outOfScale: 1 } } },
  ],
  ['nothing', pieceOf([]), { error: { kind: 'midi-empty', stats: { total: 0 } } }],
  [
    'a makam',
    pieceOf([[9, 0, 4]], { pitchSystem: 'edo53', scaleId: 'rast', tonic: 0 }),
    { error: { kind: 'midi-empty', stats: { microtonal: 1 } } },
  ],
])('refuses %s', (_, piece, outcome) => {
  expect(importOf(piece)).toMatchObject(outcome)
})

test('what the file cannot say in our terms is changed, and told', () => {
  const time = { ...createPiece().time, tempo: { bpm: 10, per: '1/4' as const } }
  // Nine eighths become a cycle of 16 steps. The usual tempo is put back below so that the
  // signature gives the only warning.
  const odd = { ...time, cycleSteps: 9, stepValue: '1/8' as const, grouping: [2, 2, 2, 3] }
  expect(importOf(pieceOf([[60, 0, 1]], { time }))).toMatchObject({
    piece: { time: { tempo: { bpm: 20 } } },
    warnings: ['tempo'],
  })
  expect(
    importOf(pieceOf([[60, 0, 1]], { time: { ...odd, tempo: createPiece().time.tempo } })),
  ).toMatchObject({
    piece: { time: { cycleSteps: 16 } },
    warnings: ['time-signature'],
  })
})

test('damaged files end with a message, and soon', () => {
  const random = seededRandom(5)
  const file = writeMidiFile(
    pieceOf([
      [60, 0, 4],
      [62, 4, 4],
      [64, 8, 2],
      [60, 12, 4],
    ]),
  ).bytes
  let refused = 0
  for (let i = 0; i < 10_000; i++) {
    // `slice` copies, so each round damages a fresh file, and about one in five is also cut short.
    // The cut may leave nothing; writes to an empty array are then ignored.
    const damaged = file.slice(0, random() < 0.2 ? random() * file.length : undefined)
    // The limit is drawn anew at each check, giving between one and seven hits.
    for (let hit = 0; hit < 1 + random() * 6; hit++)
      damaged[Math.floor(random() * damaged.length)] = Math.floor(random() * 256)
    const read = pieceFromMidi(damaged, choice)
    if (!read.ok) {
      refused += 1
      expect(read.error.message).toEqual(expect.any(String))
    }
  }
  // Some damaged files still import, which is allowed. The lower bound makes sure that the
  // refusals are really exercised.
  expect(refused).toBeGreaterThan(1000)
})
