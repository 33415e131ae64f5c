import { stepSecondsFor } from '@tuvo/dsp'
import {
  DEFAULT_VELOCITY,
  emptySection,
  fitLength,
  noteAt,
  type Piece,
  type PieceNote,
  roomAt,
  sortNotes,
  soundsAt,
} from '@tuvo/kiremo'

/** A pad that was pressed while recording. */
export interface PadPress {
  p: number
  step: number
  /** Seconds on the audio clock. */
  pressTime: number
}

function withMelody(piece: Piece, melody: PieceNote[]): Piece {
  const section = { ...(piece.sections[piece.current] ?? emptySection()), melody }
  return { ...piece, sections: { ...piece.sections, [piece.current]: section } }
}

/** Writes a one-step note where the pad was pressed, in place of what sounded there. */
export function recordPadPress(piece: Piece, p: number, step: number, pressTime: number) {
  const { cycleSteps } = piece.time
  const press: PadPress = { p, step: ((step % cycleSteps) + cycleSteps) % cycleSteps, pressTime }
  const melody = piece.sections[piece.current]?.melody ?? []
  const kept = melody.filter((note) => note.p !== p || !soundsAt(note, press.step))
  const note = { p, step: press.step, len: 1, vel: DEFAULT_VELOCITY }
  return { piece: withMelody(piece, sortNotes([...kept, note])), press }
}

/** Gives the recorded note the length for which its pad was held. */
export function recordPadRelease(piece: Piece, press: PadPress, releaseTime: number): Piece {
  const melody = piece.sections[piece.current]?.melody ?? []
  const recorded = noteAt(melody, press.p, press.step)
  if (recorded?.step !== press.step) return piece
  const held = Math.max(0, releaseTime - press.pressTime)
  const wanted = Math.round(held / stepSecondsFor(piece))
  const room = roomAt(melody, press.p, press.step, piece.time.cycleSteps)
  const len = fitLength(wanted, room)
  return withMelody(
    piece,
    melody.map((note) => (note === recorded ? { ...note, len } : note)),
  )
}
