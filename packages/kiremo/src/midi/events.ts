import { frequencyOf } from '@tuvo/theory'
import { timeline } from '../piece/timeline'
import type { NoteList, Piece, PieceNote } from '../piece/types'
import { midiTicksPerStep } from './ticks'

/** Which comes first at one tick: a note must end before the next of its key begins. */
export const eventOrder = { noteOff: 0, controller: 1, pitchBend: 2, meta: 3, noteOn: 4 } as const

export interface TimedMidiEvent {
  tick: number
  order: number
  /** With its status byte. */
  data: number[]
}

const NOTE_OFF = 0x80
const NOTE_ON = 0x90
const CONTROLLER = 0xb0
const PITCH_BEND = 0xe0

export const BEND_CENTRE = 8192
const BEND_SEMITONES = 2
const DRUMS = 9
/** Channels 2 to 16 without that of the drums. Melodies that need no bending have the first. */
const BENT_CHANNELS = Array.from({ length: 15 }, (_, i) => i + 1).filter((i) => i !== DRUMS)

const limit = (value: number, least: number, most: number) => Math.min(most, Math.max(least, value))

interface Span {
  note: PieceNote
  start: number
  end: number
}

function spansOf(piece: Piece, list: NoteList): Span[] {
  const ticks = midiTicksPerStep(piece.time.stepValue)
  return timeline(piece, list).map((note) => ({
    note,
    start: note.step * ticks,
    end: (note.step + note.len) * ticks,
  }))
}

function noteEvents({ note, start, end }: Span, channel: number, key: number): TimedMidiEvent[] {
  const velocity = limit(Math.round(note.vel), 1, 127)
  return [
    { tick: start, order: eventOrder.noteOn, data: [NOTE_ON | channel, key, velocity] },
    { tick: end, order: eventOrder.noteOff, data: [NOTE_OFF | channel, key, 0] },
  ]
}

/** The nearest key of a pitch between the keys, and how far the pitch wheel must bend it. */
function bentKey({ pitchSystem }: Piece, { p, fine_cents = 0 }: PieceNote) {
  const hertz = frequencyOf(p, pitchSystem) * 2 ** (fine_cents / 1200)
  const exact = 69 + 12 * Math.log2(hertz / 440)
  const key = limit(Math.round(exact), 0, 127)
  const bend = BEND_CENTRE + ((exact - key) / BEND_SEMITONES) * BEND_CENTRE
  return { key, bend: limit(Math.round(bend), 0, 2 * BEND_CENTRE - 1) }
}

interface Channel {
  channel: number
  end: number
  bend: number
}

/** Every sounding note bends a channel of its own, as long as there are enough. */
function channelFor(channels: Channel[], start: number, bend: number): Channel {
  const earliest = Math.min(...channels.map(({ end }) => end))
  return (
    channels.find(({ end }) => end <= start) ??
    channels.find((channel) => channel.bend === bend) ??
    channels.find(({ end }) => end === earliest)!
  )
}

function bendRangeEvents(channel: number): TimedMidiEvent[] {
  const controllers = [
    [0x65, 0],
    [0x64, 0],
    [0x06, BEND_SEMITONES],
    [0x26, 0],
  ]
  return controllers.map((values) => ({
    tick: 0,
    order: eventOrder.controller,
    data: [CONTROLLER | channel, ...values],
  }))
}

interface BentSpan extends Span {
  channel: number
  key: number
  bend: number
}

function bendSpans(piece: Piece, list: NoteList, free: readonly number[]): BentSpan[] {
  const channels = free.map((channel): Channel => ({ channel, end: 0, bend: BEND_CENTRE }))
  return spansOf(piece, list).map((span) => {
    const { key, bend } = bentKey(piece, span.note)
    const chosen = channelFor(channels, span.start, bend)
    Object.assign(chosen, { end: Math.max(chosen.end, span.end), bend })
    return { ...span, channel: chosen.channel, key, bend }
  })
}

/** The channels that the melody leaves free, since a shared one would bend both; all if none is. */
function channelsForBass(piece: Piece): readonly number[] {
  const taken = new Set(bendSpans(piece, 'melody', BENT_CHANNELS).map(({ channel }) => channel))
  const free = BENT_CHANNELS.filter((channel) => !taken.has(channel))
  return free.length > 0 ? free : BENT_CHANNELS
}

function bentEvents(piece: Piece, list: NoteList): TimedMidiEvent[] {
  const free = list === 'melody' ? BENT_CHANNELS : channelsForBass(piece)
  const spans = bendSpans(piece, list, free)
  const events = spans.flatMap((span) => {
    const data = [PITCH_BEND | span.channel, span.bend & 0x7f, span.bend >> 7]
    const bending = { tick: span.start, order: eventOrder.pitchBend, data }
    return [bending, ...noteEvents(span, span.channel, span.key)]
  })
  const used = free.filter((channel) => spans.some((span) => span.channel === channel))
  return [...events, ...used.flatMap(bendRangeEvents)]
}

/** The notes of the whole piece as it is played. */
export function trackMidiEvents(piece: Piece, list: NoteList): TimedMidiEvent[] {
  if (piece.pitchSystem !== 'edo12') return bentEvents(piece, list)
  const channel = list === 'melody' ? 0 : 1
  return spansOf(piece, list).flatMap((span) =>
    noteEvents(span, channel, limit(span.note.p, 0, 127)),
  )
}
