/*
 * Turns a piece back into the file format, as an object or as JSON text. The piece's own fields
 * are spread after the extras it carries, so an own field wins over a carried one with the same
 * key. The time block is built first because the carried tracks are filtered against it. The
 * result then passes through canonicalizeKiremoFile, which fills defaults, fixes the key order and
 * throws if a rule is broken.
 */
import { resolveScale } from '@tuvo/theory'
import { playOrder, timeline } from '../piece/timeline'
import type { Piece, PieceNote } from '../piece/types'
import { UNTITLED } from '../piece/untitled'
import { DEFAULT_BASS_TRACK, DEFAULT_MELODY_TRACK } from './carried'
import { canonicalizeKiremoFile } from './read'
import { eventFits } from './rules'
import { FILE_FORMAT, type KiremoFile, type KiremoTrack, MAX_TRACKS } from './schema'
import { filePitchSystem, fileScaleKind } from './systems'

/**
 * Takes the local calendar day. The padding is needed because the format wants two digits for
 * month and day, so 5 March ends in "-03-05".
 */
function today(): string {
  const now = new Date()
  const twoDigits = (value: number) => String(value).padStart(2, '0')
  return `${now.getFullYear()}-${twoDigits(now.getMonth() + 1)}-${twoDigits(now.getDate())}`
}

function fileTime(piece: Piece) {
  const { stepValue, cycleSteps, grouping, tempo, swing } = piece.time
  const order = playOrder(piece)
  // An order of just A is written with no sections. Any other order is laid out by position: with
  // a cycle of 16, the order A, B, A gives starts 0, 16 and 32.
  const isPlain = order.length === 1 && order[0] === 'A'
  return {
    ...piece.extras.timeExtras,
    step_value: stepValue,
    cycle_steps: cycleSteps,
    grouping,
    tempo,
    swing,
    sections: isPlain
      ? []
      : order.map((name, index) => ({ name, start: index * cycleSteps, length: cycleSteps })),
  }
}

function eventOf({ extras, ...note }: PieceNote) {
  return { ...extras, ...note }
}

function pieceTracks(piece: Piece, time: KiremoFile['time']): KiremoTrack[] {
  const { melodyTrackMeta, bassTrackMeta = DEFAULT_BASS_TRACK, otherTracks = [] } = piece.extras
  const melody: KiremoTrack = {
    ...DEFAULT_MELODY_TRACK,
    ...melodyTrackMeta,
    role: 'melody',
    events: timeline(piece, 'melody').map(eventOf),
  }
  const bass: KiremoTrack = {
    ...bassTrackMeta,
    role: 'bass',
    events: timeline(piece, 'bass').map(eventOf),
  }
  // A bass without notes is left out, but an empty melody stays, since a file must hold at least
  // one track.
  const own = bass.events.length > 0 ? [melody, bass] : [melody]
  // A shorter order or cycle may have no room for all that a carried track holds.
  const others = otherTracks.map((track) => ({
    ...track,
    events: track.events.filter((event) => eventFits(event, time)),
  }))
  // Own tracks stand first so that the cut can drop carried ones only: melody, bass and seven
  // others make nine, and the last carried track goes.
  return [...own, ...others].slice(0, MAX_TRACKS)
}

/** Fails for a scale that the catalogue does not hold and a piece that the format refuses. */
export function pieceToFile(piece: Piece): KiremoFile {
  const scale = resolveScale(piece.scaleId)
  const { extras } = piece
  const time = fileTime(piece)
  return canonicalizeKiremoFile({
    ...extras.fileExtras,
    format: FILE_FORMAT,
    version: extras.version ?? '0.1.0',
    meta: {
      ...extras.metaExtras,
      title: piece.title || UNTITLED,
      author_code: piece.authorCode,
      created: extras.created ?? today(),
      license: extras.license,
      credits: extras.credits,
      ai_declaration: extras.ai_declaration,
    },
    time,
    pitch_system: filePitchSystem(piece.pitchSystem, extras.pitchSystemExtras),
    scale: {
      ...extras.scaleExtras,
      ...fileScaleKind(scale.id, scale.kind),
      tonic: piece.tonic,
      degrees: scale.degrees,
      variable: extras.scaleVariable,
    },
    usul: extras.usul,
    tracks: pieceTracks(piece, time),
    chords: extras.chords,
  })
}

export function serializePieceJson(value: Piece | KiremoFile): string {
  // The `format` key tells a file from a piece. Both ways end in the same canonical form.
  const file = 'format' in value ? canonicalizeKiremoFile(value) : pieceToFile(value)
  return JSON.stringify(file, null, 2)
}
