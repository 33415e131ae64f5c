/**
 * Packs two channels of float samples into the bytes of a WAV file: a 44-byte header, then frames
 * holding a left and a right sample. The length is settled first, from the shorter channel,
 * because the header states sizes that the sample loop must then fill exactly.
 */
export const RENDER_CHANNELS = 2
export const RENDER_BITS = 16

const HEADER_BYTES = 44
const FRAME_BYTES = (RENDER_CHANNELS * RENDER_BITS) / 8

function writeAscii(view: DataView, offset: number, text: string): void {
  for (let index = 0; index < text.length; index += 1)
    view.setUint8(offset + index, text.charCodeAt(index))
}

function writeHeader(view: DataView, dataBytes: number, sampleRate: number): void {
  writeAscii(view, 0, 'RIFF')
  // Leaves out the first 8 bytes, the tag and this field itself, so it is 36 plus the samples.
  view.setUint32(4, HEADER_BYTES - 8 + dataBytes, true)
  writeAscii(view, 8, 'WAVEfmt ')
  view.setUint32(16, 16, true)
  view.setUint16(20, 1, true)
  view.setUint16(22, RENDER_CHANNELS, true)
  view.setUint32(24, sampleRate, true)
  view.setUint32(28, sampleRate * FRAME_BYTES, true)
  view.setUint16(32, FRAME_BYTES, true)
  view.setUint16(34, RENDER_BITS, true)
  writeAscii(view, 36, 'data')
  view.setUint32(40, dataBytes, true)
}

function toInt16(sample: number): number {
  // Clamped before scaling, as setInt16 would wrap a louder sample: 1.2 gives 32767, not a
  // negative number.
  return Math.round(Math.min(1, Math.max(-1, sample)) * 32767)
}

/** A 16-bit stereo PCM file, as long as the shorter channel. */
export function encodeWav(
  left: Float32Array,
  right: Float32Array,
  sampleRate = 44100,
): Uint8Array<ArrayBuffer> {
  const frames = Math.min(left.length, right.length)
  const bytes = new Uint8Array(HEADER_BYTES + frames * FRAME_BYTES)
  const view = new DataView(bytes.buffer)
  writeHeader(view, frames * FRAME_BYTES, sampleRate)
  for (let frame = 0; frame < frames; frame += 1) {
    const offset = HEADER_BYTES + frame * FRAME_BYTES
    view.setInt16(offset, toInt16(left[frame]), true)
    view.setInt16(offset + 2, toInt16(right[frame]), true)
  }
  return bytes
}
