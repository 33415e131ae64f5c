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
  /**
   * Changes the id of the open piece as in the library, also of the one that waits while the editor
   * is borrowed.
   */
  markMoved(id: string, newId: string): void
  /** The piece was deleted from the library. If it is open, it counts as unsaved. */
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
  /** Takes over the piece with what the pads have played. Undo takes back at once all that `goesOn`. */
  record(piece: Piece, goesOn: boolean): void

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
