import type { PlayMode } from '@tuvo/dsp'
import type { Piece, SectionLetter } from '@tuvo/kiremo'
import type { EditorView, StaffMode } from '@tuvo/notation'
import type { LevelId, PadLayout } from '@tuvo/theory'
import type { EditorSettings } from './editorDraft'

export interface EditorHistory {
  piece: Piece
  /** Earlier pieces, oldest first. */
  undoStack: Piece[]
  /** Undone pieces, the next to redo last. */
  redoStack: Piece[]
}

export interface PlaybackState {
  isPlaying: boolean
  playMode: PlayMode
  currentPlayStep: number
  currentPlaySection: SectionLetter
  currentPlayOrderIndex: number
}

export interface EditorFields extends EditorHistory, EditorSettings, PlaybackState {
  canUndo: boolean
  canRedo: boolean
  isDraftLoaded: boolean
  /** Melody notes that the piece's level does not show. */
  hiddenNoteCount: number
  /** The editor's own work while another screen borrows the store. */
  dictationSnapshot: EditorHistory | null
  /** The signature of the piece as last saved to the library. */
  savedSig: string
  view: EditorView
  staffMode: StaffMode
  /** The grid hides its notes. */
  coverNotes: boolean
}

export interface EditorActions {
  loadPiece(piece: Piece): void
  /** Shows the draft of the child that has come to the tablet, with nothing to undo. */
  showDraft(piece: Piece, savedSig: string, settings: EditorSettings | undefined): void
  /**
   * Takes over the saved form of the piece. What the child changed since the save began, when the
   * piece was `written`, stays and counts as unsaved.
   */
  markSaved(saved: Piece, written?: Piece): void
  /** The library keeps the piece under another id, also that which waits while the store is lent. */
  markMoved(id: string, newId: string): void
  /** The library no longer holds the piece: while it is open, it is there only here. */
  markDeleted(id: string): void
  beginDictation(piece: Piece): void
  endDictation(): void

  setView(view: EditorView): void
  setStaffMode(mode: StaffMode): void
  setCoverNotes(isCovered: boolean): void

  undo(): void
  redo(): void

  placeNote(p: number, step: number, len?: number, vel?: number): void
  removeNote(p: number, step: number): void
  extendNote(p: number, step: number, len: number): void
  clearNotes(): void
  /** The piece with a note that a pad has just begun, or ended: undo takes both back together. */
  recordPress(piece: Piece): void
  recordRelease(piece: Piece): void

  setLevel(level: LevelId): void
  setScale(scaleId: string, tonic?: number): void
  setCycle(cycleId: string): void
  setTempoBpm(bpm: number): void

  addSection(): void
  removeSection(letter: SectionLetter): void
  selectSection(letter: SectionLetter): void
  appendToOrder(letter: SectionLetter): void
  removeFromOrder(index: number): void

  setTitle(title: string): void
  setAuthorCode(code: string | null): void
  loadExample(): void
  resetPiece(piece?: Piece): void

  setShowNumbers(isShown: boolean): void
  setShowPatterns(isShown: boolean): void
  setClickEnabled(isEnabled: boolean): void
  setVolume(volume: number): void
  setPadLayout(layout: PadLayout): void
  setRecordMode(isOn: boolean): void
  setPlaybackState(change: Partial<PlaybackState>): void

  /** Brings back the piece of the last visit; called once, before the first screen shows. */
  initDraft(): Promise<void>
}

export type EditorState = EditorFields & EditorActions
