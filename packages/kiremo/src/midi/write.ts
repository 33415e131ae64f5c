/*
 * Writes a piece as a Standard MIDI File: a conductor track with tempo, meter and section markers,
 * then a melody track and, if there are bass notes, a bass track. The events carry absolute ticks
 * until `midiTrackChunk` sorts them and turns them into distances. Beside the bytes,
 * `writeMidiFile` tells which losses the pitch system brings.
 */
import { timeSignatureOf } from '@tuvo/theory'
import { bigEndian, joinBytes } from '../bytes'
import { playOrder, timeline } from '../piece/timeline'
import type { Piece } from '../piece/types'
import { eventOrder, type TimedMidiEvent, trackMidiEvents } from './events'
import { midiTicksPerStep, TICKS_PER_QUARTER } from './ticks'

const MICROSECONDS_PER_MINUTE = 60_000_000
/**
 * The leading zero is the distance in time, so the track ends at the tick of its last event.
 */
const END_OF_TRACK = [0x00, 0xff, 0x2f, 0x00]

export interface MidiLoss {
  code: 'midi-edo12-loss' | 'midi-microtonal-loss'
  key: string
  tr: string
  en: string
}

const plainLoss: MidiLoss = {
  code: 'midi-edo12-loss',
  key: 'midi.loss.edo12Metadata',
  tr: 'MIDI dışa aktarımında derece, renk, dizi, söz ve usul bilgisi taşınmaz.',
  en: 'Degree, color, scale, lyrics, and usul metadata are not carried into MIDI export.',
}

const microtonalLoss: MidiLoss = {
  code: 'midi-microtonal-loss',
  key: 'midi.loss.microtonalPitchBend',
  tr: 'Koma ve çeyrek ses perdeleri ±2 yarım ses perde bükme (kanal 2–16) ile yaklaşık yazıldı; derece, dizi, söz ve usul adı taşınmaz.',
  en: 'Comma and quarter-tone pitches are written via ±2 semitone pitch bend (channels 2–16); degree, scale, lyrics, and usul name are not carried.',
}

/** A whole number in groups of seven bits, the highest first. */
export function writeVarLength(value: number): number[] {
  // The lowest seven bits go last, without the top bit; the groups put before them carry it. 200
  // becomes 0x81 0x48, and a negative value is written as 0.
  const bytes = [Math.max(0, value) % 128]
  for (let rest = Math.floor(value / 128); rest > 0; rest = Math.floor(rest / 128))
    bytes.unshift((rest % 128) | 0x80)
  return bytes
}

/**
 * Other characters become a question mark (63), so one character is always one byte.
 */
const ascii = (text: string) =>
  Array.from(text, (character) => (character > '\u007f' ? 63 : character.charCodeAt(0)))

function midiTrackChunk(events: TimedMidiEvent[]): Uint8Array {
  // Events at one tick follow their order number. Sorting must come first, since a distance is
  // counted from the event before.
  const sorted = [...events].sort((a, b) => a.tick - b.tick || a.order - b.order)
  let tick = 0
  const data = sorted.flatMap((event) => {
    const delta = writeVarLength(event.tick - tick)
    tick = event.tick
    return [...delta, ...event.data]
  })
  // Added before the length is taken, because the chunk length includes these bytes.
  data.push(...END_OF_TRACK)
  return joinBytes([ascii('MTrk'), bigEndian(data.length, 4), data])
}

function conductorEvents(piece: Piece): TimedMidiEvent[] {
  const { time } = piece
  // The beat may be another note value: 120 per '1/8' is 120 * 4 / 8 = 60 quarters a minute.
  const quarterBpm = (time.tempo.bpm * 4) / Number(time.tempo.per.slice(2))
  const tempo = bigEndian(Math.round(MICROSECONDS_PER_MINUTE / quarterBpm), 3)
  const { num, den } = timeSignatureOf(time)
  // A played section takes one whole cycle, so 16 sixteenths put the markers 1920 ticks apart.
  const cycleTicks = time.cycleSteps * midiTicksPerStep(time.stepValue)
  const meta = (tick: number, type: number, bytes: number[]): TimedMidiEvent => ({
    tick,
    order: eventOrder.meta,
    data: [0xff, type, ...writeVarLength(bytes.length), ...bytes],
  })
  return [
    meta(0, 0x51, tempo),
    meta(0, 0x58, [num & 0xff, Math.round(Math.log2(den)) & 0xff, 24, 8]),
    ...playOrder(piece).map((letter, i) => meta(i * cycleTicks, 0x06, ascii(letter))),
  ]
}

/** The piece as a Standard MIDI File, and what such a file cannot carry. */
export function writeMidiFile(piece: Piece): {
  bytes: Uint8Array<ArrayBuffer>
  losses: MidiLoss[]
} {
  const hasBass = timeline(piece, 'bass').length > 0
  const tracks = [
    conductorEvents(piece),
    trackMidiEvents(piece, 'melody'),
    ...(hasBass ? [trackMidiEvents(piece, 'bass')] : []),
  ]
  // Format 1 with the track count taken from the list, so the header agrees whether or not there
  // is a bass.
  const numbers = [1, tracks.length, TICKS_PER_QUARTER].flatMap((value) => bigEndian(value, 2))
  const header = [...ascii('MThd'), ...bigEndian(6, 4), ...numbers]
  return {
    bytes: joinBytes([header, ...tracks.map(midiTrackChunk)]),
    losses: [piece.pitchSystem === 'edo12' ? plainLoss : microtonalLoss],
  }
}
