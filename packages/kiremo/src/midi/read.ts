/*
 * Turns the bytes of a Standard MIDI File into one list of notes, with tempo, meter and markers
 * beside it. `midiStructureError` walks only the chunk frame and answers a message or undefined;
 * `readMidiFile` throws on a bad header and then reads the events. It makes one content object and
 * a fresh `TrackReader` per track, and the readers write into that shared object, so a bend range
 * found in one track still holds in the next. A note is stored when its note-off arrives, which is
 * why the list is sorted at the end.
 */
import type { StepValue } from '@tuvo/theory'
import { readBigEndian } from '../bytes'
import { BEND_CENTRE } from './events'
import { midiTicksPerStep, TICKS_PER_QUARTER } from './ticks'

export interface MidiFileNote {
  channel: number
  midiNote: number
  velocity: number
  startTick: number
  durationTicks: number
  step: number
  len: number
  /** How far the channel was bent when the note began. */
  pitchBend: number
  bendCents: number
  hz: number
}

export interface MidiFileContent {
  format: number
  trackCount: number
  /** Ticks of a quarter note. */
  tpqn: number
  /** Microseconds of a quarter note. */
  mpqn: number
  quarterBpm: number
  timeSignature: { num: number; den: number }
  markers: { tick: number; step: number; text: string }[]
  notes: MidiFileNote[]
  pitchBendRangeSemitones: number
}

/**
 * Four letters, a four-byte length, then format, track count and time division in two bytes each.
 */
const HEADER_SIZE = 14

/**
 * Bytes past the end are undefined and match no letter, so short input answers false instead of
 * failing.
 */
function hasText(bytes: Uint8Array, offset: number, text: string): boolean {
  return Array.from(text).every((letter, i) => bytes[offset + i] === letter.charCodeAt(0))
}

/** Multiplied, not shifted: a long length must never turn negative. */
export function readVarLength(bytes: Uint8Array, offset: number): { value: number; next: number } {
  let value = 0
  let next = offset
  while (next < bytes.length) {
    const byte = bytes[next++]!
    // Seven bits of each byte count: 0x81 0x48 gives 1 * 128 + 72 = 200. The top bit only says
    // that another byte follows.
    value = Math.min(value * 128 + (byte & 0x7f), Number.MAX_SAFE_INTEGER)
    if (byte < 0x80) break
  }
  return { value, next }
}

function headerError(bytes: Uint8Array): string | undefined {
  if (bytes.length < HEADER_SIZE || !hasText(bytes, 0, 'MThd')) return 'MIDI başlığı (MThd) yok'
  // A header longer than six bytes is accepted, so the first track is found through this length
  // and not at a fixed offset.
  if (readBigEndian(bytes, 4, 4) < 6) return 'MIDI başlık uzunluğu geçersiz'
  const division = readBigEndian(bytes, 12, 2)
  // Steps are found by dividing by a number derived from this one, so zero would leave them
  // without a finite value.
  if (division === 0) return 'MIDI zaman bölümü 0'
  if (division >= 0x8000) return 'SMPTE zaman bölümlü MIDI desteklenmiyor'
  return readBigEndian(bytes, 10, 2) === 0 ? 'MIDI izi yok' : undefined
}

/** What is wrong with the file's frame, before any event is read. */
export function midiStructureError(bytes: Uint8Array): string | undefined {
  const fault = headerError(bytes)
  if (fault) return fault
  let offset = 8 + readBigEndian(bytes, 4, 4)
  for (let track = 1; track <= readBigEndian(bytes, 10, 2); track++) {
    const end = offset + 8 + readBigEndian(bytes, offset + 4, 4)
    if (offset + 8 > bytes.length || end > bytes.length) return `MIDI iz ${track} kesik`
    if (!hasText(bytes, offset, 'MTrk')) return `MIDI iz ${track} başlığı (MTrk) yok`
    offset = end
  }
  return undefined
}

interface OpenNote {
  startTick: number
  velocity: number
  pitchBend: number
}

class TrackReader {
  private tick = 0
  /**
   * The last channel status byte, kept because a message may leave it out and go on with data
   * bytes (running status).
   */
  private status = 0
  /**
   * One bend for each channel, kept per track: a bend read in one track does not reach the notes
   * of another.
   */
  private readonly bends = new Array<number>(16).fill(BEND_CENTRE)
  private readonly open = new Map<number, OpenNote>()
  private readonly bytes: Uint8Array
  private readonly content: MidiFileContent
  private readonly ticksPerStep: number

  constructor(bytes: Uint8Array, content: MidiFileContent, ticksPerStep: number) {
    this.bytes = bytes
    this.content = content
    this.ticksPerStep = ticksPerStep
  }

  read(start: number, end: number): void {
    let at = start
    while (at < end) {
      const delta = readVarLength(this.bytes, at)
      this.tick += delta.value
      at = delta.next
      const byte = this.byte(at)
      // Only a status byte is stepped over. A smaller byte is already the first data byte, so
      // `message` has to read it again.
      if (byte >= 0x80) at += 1
      if (byte === 0xff) at = this.meta(at)
      else if (byte >= 0xf0) at = this.skipBlock(at)
      else {
        if (byte >= 0x80) this.status = byte
        at = this.message(at)
      }
    }
  }

  private byte(at: number): number {
    return this.bytes[at] ?? 0
  }

  private skipBlock(at: number): number {
    const length = readVarLength(this.bytes, at)
    return length.next + length.value
  }

  private meta(at: number): number {
    const type = this.byte(at)
    const { value: length, next } = readVarLength(this.bytes, at + 1)
    if (type === 0x51 && length === 3) this.content.mpqn = readBigEndian(this.bytes, next, 3)
    // The denominator is stored as a power of two: the bytes 6 and 3 mean 6/8.
    if (type === 0x58 && length >= 2)
      this.content.timeSignature = { num: this.byte(next), den: 2 ** this.byte(next + 1) }
    if (type === 0x06)
      this.content.markers.push({
        tick: this.tick,
        step: Math.round(this.tick / this.ticksPerStep),
        text: String.fromCharCode(...this.bytes.subarray(next, next + Math.min(length, 1000))),
      })
    // Skips the declared length even where the marker text was cut at 1000 bytes; otherwise the
    // rest would be read as events.
    return next + length
  }

  private message(at: number): number {
    const kind = this.status >> 4
    const channel = this.status & 0xf
    // These two kinds carry one data byte. Stepping over two would put the reader out of line with
    // the events that follow.
    if (kind === 0xc || kind === 0xd) return at + 1
    // A note-on with velocity 0 ends a note, so it falls through to `noteOff`.
    const [first, second] = [this.byte(at), this.byte(at + 1)]
    if (kind === 0xe) this.bends[channel] = second * 128 + first
    else if (kind === 0xb && first === 6) this.content.pitchBendRangeSemitones = second
    else if (kind === 0x9 && second > 0) this.noteOn(channel, first, second)
    else if (kind === 0x8 || kind === 0x9) this.noteOff(channel, first)
    return at + 2
  }

  private noteOn(channel: number, key: number, velocity: number): void {
    // The bend is taken at the start; later bends leave a sounding note as it is.
    const note = { startTick: this.tick, velocity, pitchBend: this.bends[channel]! }
    this.open.set(channel * 256 + key, note)
  }

  private noteOff(channel: number, midiNote: number): void {
    const note = this.open.get(channel * 256 + midiNote)
    if (!note) return
    this.open.delete(channel * 256 + midiNote)
    const { startTick, velocity, pitchBend } = note
    const durationTicks = Math.max(1, this.tick - startTick)
    // In semitones: a bend halfway from the centre down to 0, with a range of 2, gives -1, so -100
    // cents.
    const bent = ((pitchBend - BEND_CENTRE) / BEND_CENTRE) * this.content.pitchBendRangeSemitones
    // With 120 ticks per step, a note from tick 130 that lasts 50 gets step 1, and its length of 0
    // is raised to 1.
    this.content.notes.push({
      channel,
      midiNote,
      velocity,
      startTick,
      durationTicks,
      pitchBend,
      step: Math.round(startTick / this.ticksPerStep),
      len: Math.max(1, Math.round(durationTicks / this.ticksPerStep)),
      bendCents: bent * 100,
      hz: 440 * 2 ** ((midiNote + bent - 69) / 12),
    })
  }
}

/** Reads the notes of all tracks. Fails without its headers; everything else is read leniently. */
export function readMidiFile(bytes: Uint8Array, stepValue: StepValue = '1/16'): MidiFileContent {
  if (bytes.length < HEADER_SIZE || !hasText(bytes, 0, 'MThd'))
    throw new Error('Geçersiz MIDI başlığı (MThd beklendi)')
  const tpqn = readBigEndian(bytes, 12, 2)
  // These values stand when the file names no tempo, meter or bend range; 500,000 microseconds per
  // quarter are 120 beats a minute.
  const content: MidiFileContent = {
    format: readBigEndian(bytes, 8, 2),
    trackCount: readBigEndian(bytes, 10, 2),
    tpqn,
    mpqn: 500_000,
    quarterBpm: 120,
    timeSignature: { num: 4, den: 4 },
    markers: [],
    notes: [],
    pitchBendRangeSemitones: 2,
  }
  // Scales our own step to the file's resolution: 96 ticks per quarter give 96 / 480 * 120 = 24
  // ticks for a sixteenth.
  const ticksPerStep = (tpqn / TICKS_PER_QUARTER) * midiTicksPerStep(stepValue)
  let offset = 8 + readBigEndian(bytes, 4, 4)
  for (let track = 0; track < content.trackCount && offset < bytes.length; track++) {
    if (!hasText(bytes, offset, 'MTrk'))
      throw new Error(`Geçersiz MIDI iz başlığı (MTrk beklendi, iz ${track})`)
    const end = offset + 8 + readBigEndian(bytes, offset + 4, 4)
    new TrackReader(bytes, content, ticksPerStep).read(offset + 8, Math.min(end, bytes.length))
    offset = end
  }
  content.quarterBpm = 60_000_000 / content.mpqn
  // The check for overlapping notes in the import relies on this order by start.
  content.notes.sort((a, b) => a.startTick - b.startTick || a.midiNote - b.midiNote)
  return content
}
