/*
 * Checks the offline rendering from the finished WAV bytes down to the limiter. The expected
 * numbers follow from one small piece: eight steps of 0.3125 s, so 2.5 s for a cycle. Pitch and
 * loudness are measured on the samples themselves, by counting zero crossings and taking peaks.
 */
import { createPiece, type Piece, type PieceNote } from '@tuvo/kiremo'
import { describe, expect, it } from 'vitest'
import { CEILING_GAIN } from './graph'
import { limitRendered, renderPieceAudio, renderWavBytes } from './render'
import { encodeWav } from './wav'

const eighths = createPiece({
  time: { stepValue: '1/8', cycleSteps: 8, grouping: [2, 2, 2, 2], tempo: { bpm: 96, per: '1/4' } },
})

function withMelody(melody: PieceNote[], piece: Piece = eighths): Piece {
  return { ...piece, sections: { A: { melody, bass: [] } } }
}

/** How often the samples rise through zero. */
function risingCrossings(samples: Float32Array): number {
  let count = 0
  for (let index = 1; index < samples.length; index += 1)
    if (samples[index - 1] < 0 && samples[index] >= 0) count += 1
  return count
}

describe('renderWavBytes', () => {
  it('writes a 16-bit stereo file as long as the play order and its tail', () => {
    const bytes = renderWavBytes({ ...eighths, order: ['A', 'A', 'A'] })
    const view = new DataView(bytes.buffer)
    const text = (from: number) => String.fromCharCode(...bytes.subarray(from, from + 4))
    // Three cycles and the tail last 7.7 s, which is 339,570 frames of 4 bytes, plus a header of
    // 44.
    expect(bytes).toHaveLength(1_358_324)
    expect([0, 8, 12, 36].map(text)).toEqual(['RIFF', 'WAVE', 'fmt ', 'data'])
    // The first size leaves out the 8 bytes before it: 1,358,324 - 8.
    expect([4, 16, 24, 28, 40].map((offset) => view.getUint32(offset, true))).toEqual([
      1_358_316, 16, 44_100, 176_400, 1_358_280,
    ])
    expect([20, 22, 32, 34].map((offset) => view.getUint16(offset, true))).toEqual([1, 2, 4, 16])
    expect(bytes.subarray(44).every((byte) => byte === 0)).toBe(true)
  })
})

describe('encodeWav', () => {
  it('scales and clamps both channels', () => {
    // The right channel is one sample shorter, so three frames are written and the left 0.5 is
    // dropped. 0.25 × 32767 rounds to 8192.
    const bytes = encodeWav(new Float32Array([1, -1, 2, 0.5]), new Float32Array([0, -2, 0.25]))
    // `slice` copies, so that the samples begin at the start of their own buffer and not behind
    // the header.
    const samples = new Int16Array(bytes.slice(44).buffer)
    expect([...samples]).toEqual([32767, 0, -32767, -32767, 32767, 8192])
  })
})

describe('renderPieceAudio', () => {
  it('applies fine cents and velocity', () => {
    const note: PieceNote = { p: 69, step: 0, len: 8, vel: 96 }
    const plain = renderPieceAudio(withMelody([note])).left
    const raised = renderPieceAudio(withMelody([{ ...note, fine_cents: 50 }])).left
    const softer = renderPieceAudio(withMelody([{ ...note, vel: 48 }])).left
    // 50 cents are half a semitone, a ratio of about 1.029.
    expect(risingCrossings(raised) / risingCrossings(plain)).toBeCloseTo(2 ** (50 / 1200), 3)
    const loudest = (samples: Float32Array) => Math.max(...samples.subarray(0, 44_100))
    expect(loudest(plain) / loudest(softer)).toBeCloseTo(2, 1)
  })

  it('goes on after a pitch that no one can hear', () => {
    // If this note left NaN behind, the limiter's follower would carry it into all later samples
    // and the last second would fail.
    const far: PieceNote = { p: Number.MAX_SAFE_INTEGER, step: 0, len: 1, vel: 96 }
    const { left } = renderPieceAudio(withMelody([far, { p: 60, step: 4, len: 4, vel: 96 }]))
    expect(Math.max(...left.subarray(-44_100))).toBeGreaterThan(0.01)
  })

  it('leaves out what a shorter cycle hides', () => {
    // A cycle of eight has steps 0 to 7. Step 8 must not spill over into the second A either.
    const hidden: PieceNote = { p: 60, step: 8, len: 1, vel: 96 }
    const { left } = renderPieceAudio({ ...withMelody([hidden]), order: ['A', 'A'] })
    expect(left.every((sample) => sample === 0)).toBe(true)
  })
})

describe('limitRendered', () => {
  it('never exceeds the ceiling and leaves quiet sound as it is', () => {
    const loud = Float32Array.from({ length: 4410 }, (_, index) => 9 * Math.sin(index / 10))
    limitRendered(loud, 44_100, 1)
    // The samples are stored in single precision, so the bound has to be rounded the same way.
    expect(Math.max(...loud.map(Math.abs))).toBeLessThanOrEqual(Math.fround(CEILING_GAIN))
    const quiet = new Float32Array(100).fill(0.2)
    limitRendered(quiet, 44_100, 0.5)
    // 0.2 × 0.5 = 0.1 lies below the limiter's threshold of about 0.316, so the ceiling alone
    // scales it.
    expect(quiet.at(-1)).toBeCloseTo(0.1 * CEILING_GAIN, 6)
  })
})
