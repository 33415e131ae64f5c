import type { LevelId, PieceTime, PitchSystemId } from '@tuvo/theory'
import type { KiremoTrack, KiremoUsul } from '../file/schema'

export type SectionLetter = 'A' | 'B' | 'C' | 'D'
/** The two lists of notes that a section holds. */
export type NoteList = 'melody' | 'bass'

export interface PieceNote {
  /** The pitch, counted in the piece's pitch system. */
  p: number
  step: number
  len: number
  /** Loudness, 1 to 127. */
  vel: number
  art?: string[]
  lyric?: string
  fine_cents?: number
  spell?: string
  /** Keys of a file event that Ravelo does not know, kept for writing back. */
  extras?: Record<string, unknown>
}

/** Both lists stay sorted by step, then by pitch. */
export interface PieceSection {
  melody: PieceNote[]
  bass: PieceNote[]
}

export interface TrackMeta {
  id: string
  role: KiremoTrack['role']
  instrument?: string
}

/** What a piece carries from its file for writing back. */
export interface PieceExtras {
  version?: string
  created?: string
  license?: string
  credits?: { item: string; source: string }[]
  ai_declaration?: string | null
  metaExtras?: Record<string, unknown>
  timeExtras?: Record<string, unknown>
  pitchSystemExtras?: Record<string, unknown>
  scaleExtras?: Record<string, unknown>
  fileExtras?: Record<string, unknown>
  scaleVariable?: Record<string, number[]>
  melodyTrackMeta?: TrackMeta
  bassTrackMeta?: TrackMeta
  otherTracks?: KiremoTrack[]
  usul?: KiremoUsul
  chords?: unknown[]
}

export interface Piece {
  id: string
  title: string
  /** A child's code, never a name. */
  authorCode: string | null
  level: LevelId
  pitchSystem: PitchSystemId
  scaleId: string
  /** The pitch of degree 1. */
  tonic: number
  time: PieceTime
  sections: Partial<Record<SectionLetter, PieceSection>>
  /** One to eight letters, each of an existing section. */
  order: SectionLetter[]
  current: SectionLetter
  extras: PieceExtras
  readOnly?: true
  readOnlyReason?: 'unsupported-step-value'
  /** How many events of the file could not be taken over. */
  skippedEvents?: number
}
