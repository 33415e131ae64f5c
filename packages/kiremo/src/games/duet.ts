import { levelRows } from '@tuvo/theory'
import type { Piece, PieceNote } from '../piece/types'

/** A note of the child's phrase A, or of the answer B. */
export type DuetNote = Pick<PieceNote, 'p' | 'step' | 'len'>

/** What an answer may use. */
export interface DuetFrame {
  /** The pitches that the piece's level can write on its scale, lowest first. */
  rows: number[]
  homeP: number
  cycleSteps: number
}

export interface DuetAnswer {
  notes: DuetNote[]
  /** By how many rows the notes moved. */
  shift: number
}

export const DUET_VELOCITY = 96

export function duetFrame({ level, scaleId, tonic, time }: Piece): DuetFrame | null {
  const rows = levelRows(level, scaleId, tonic).filter(({ inScale }) => inScale)
  const home = rows.find(({ degree, octave }) => degree === 1 && octave === 0)
  return home ? { rows: rows.map(({ p }) => p), homeP: home.p, cycleSteps: time.cycleSteps } : null
}

/** The child's phrase: the melody of the section that is open. */
export function duetPhrase({ sections, current }: Piece): DuetNote[] {
  return (sections[current]?.melody ?? []).map(({ p, step, len }) => ({ p, step, len }))
}

/** Each new try goes the other way, and after two tries one row further. */
export function answerShift(retries: number): number {
  const tries = Math.max(0, Math.trunc(retries))
  const distance = Math.floor(tries / 2) + 1
  return tries % 2 === 0 ? distance : -distance
}

function fits({ p, step, len }: DuetNote, { rows, cycleSteps }: DuetFrame): boolean {
  return rows.includes(p) && step >= 0 && len >= 1 && step + len <= cycleSteps
}

export function isPlayablePhrase(notes: readonly DuetNote[], frame: DuetFrame): boolean {
  return notes.length > 0 && notes.every((note) => fits(note, frame))
}

/** Answers in the same rhythm, some rows away; the last note comes home. */
export function answerPhrase(
  phrase: readonly DuetNote[],
  frame: DuetFrame,
  retries = 0,
): DuetAnswer {
  const shift = answerShift(retries)
  const { rows, homeP } = frame
  const move = (from: number, by: number) => Math.min(Math.max(from + by, 0), rows.length - 1)
  const answerTo = (p: number) => {
    const row = rows.indexOf(p)
    const moved = move(row, shift)
    // At the edge of the rows a note goes one row back instead of staying where it is.
    return rows[moved === row ? move(row, -Math.sign(shift)) : moved]!
  }
  const kept = phrase.filter((note) => fits(note, frame))
  const notes = kept.map(({ p, step, len }, index) => ({
    p: index === kept.length - 1 ? homeP : answerTo(p),
    step,
    len,
  }))
  return { notes, shift }
}

function sectionOf(notes: readonly DuetNote[]) {
  return { melody: notes.map((note) => ({ ...note, vel: DUET_VELOCITY })), bass: [] }
}

/** The piece with one phrase alone, to be heard. */
export function phrasePiece(piece: Piece, notes: readonly DuetNote[]): Piece {
  const { current, sections } = piece
  return {
    ...piece,
    sections: { ...sections, [current]: sectionOf(notes) },
    order: [current],
  }
}

/** Question and answer as one piece: A, then B. */
export function duetPiece(piece: Piece, answer: readonly DuetNote[], title: string): Piece {
  return {
    ...piece,
    title,
    sections: { A: sectionOf(duetPhrase(piece)), B: sectionOf(answer) },
    order: ['A', 'B'],
    current: 'A',
  }
}
