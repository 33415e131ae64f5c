import {
  addSection,
  appendToOrder,
  changePieceCycle,
  changePieceScale,
  clearMelody,
  countHiddenNotes,
  extendNote,
  firstPiece,
  newPieceId,
  type Piece,
  pieceHasNotes,
  placeNote,
  removeFromOrder,
  removeNote,
  removeSection,
  saveSignature,
  selectSection,
  withExampleMelody,
} from '@tuvo/kiremo'
import { create } from 'zustand'
import { changeVolume, START_VOLUME } from '../audio/volume'
import { onceOpenedLate } from '../db'
import { type DraftRecord, type EditorSettings, loadDraft, saveDraft } from './editorDraft'
import { edited, freshHistory, redone, savedAs, undone, withHistory } from './editorHistory'
import type { EditorFields, EditorState } from './editorState'

type Change = (piece: Piece) => Piece

const defaultSettings: EditorSettings = {
  showNumbers: true,
  showPatterns: true,
  clickEnabled: true,
  volume: START_VOLUME,
  padLayout: 'single',
  recordMode: false,
}

/** What the editor comes back with besides the piece. */
export function settingsOf(state: EditorFields): EditorSettings {
  const { showNumbers, showPatterns, clickEnabled, volume, padLayout, recordMode } = state
  return { showNumbers, showPatterns, clickEnabled, volume, padLayout, recordMode }
}

function startingFields(): EditorFields {
  const piece = firstPiece()
  return {
    ...freshHistory(piece),
    ...defaultSettings,
    isDraftLoaded: false,
    hiddenNoteCount: countHiddenNotes(piece),
    dictationSnapshot: null,
    savedSig: saveSignature(piece),
    view: 'grid',
    staffMode: 'aligned',
    coverNotes: false,
    isPlaying: false,
    playMode: 'loop',
    currentPlayStep: 0,
    currentPlaySection: 'A',
    currentPlayOrderIndex: 0,
  }
}

function fieldsOf({ piece, settings, savedSig = saveSignature(piece) }: DraftRecord) {
  const hiddenNoteCount = countHiddenNotes(piece)
  return { ...settings, piece, savedSig, hiddenNoteCount, isDraftLoaded: true }
}

function withBpm(piece: Piece, bpm: number): Piece {
  const tempo = { ...piece.time.tempo, bpm: Math.min(300, Math.max(40, Math.round(bpm))) }
  return { ...piece, time: { ...piece.time, tempo } }
}

function withScale(piece: Piece, scaleId: string, tonic?: number): Piece {
  const isSame = scaleId === piece.scaleId && (tonic ?? piece.tonic) === piece.tonic
  return isSame ? piece : changePieceScale(piece, scaleId, tonic)
}

/**
 * Whoever has taken all stones away begins another piece, which gets a new id: else it would
 * replace the saved one. Undo brings back the old id with the stones.
 */
function withNewIdIfEmptied(before: Piece, piece: Piece): Piece {
  const isEmptied = pieceHasNotes(before) && !pieceHasNotes(piece)
  return isEmptied ? { ...piece, id: newPieceId() } : piece
}

export const useEditorStore = create<EditorState>()((set, get) => {
  /** Sets fields and writes the draft, unless the store is lent or still waits for its draft. */
  const keep = (fields: Partial<EditorFields>) => {
    set(fields)
    const state = get()
    if (state.dictationSnapshot || !state.isDraftLoaded) return
    void saveDraft(state.piece, settingsOf(state), state.savedSig)
  }

  const keepPiece = (fields: Partial<EditorFields> & { piece: Piece }) =>
    keep({ ...fields, hiddenNoteCount: countHiddenNotes(fields.piece) })

  // An edit before the draft has loaded would be lost, as the draft then replaces it.
  const canEdit = () => get().isDraftLoaded || get().dictationSnapshot !== null

  /** Changes the piece without an undo step. */
  const adjust = (change: Change) => {
    if (canEdit()) keepPiece({ piece: change(get().piece) })
  }

  const edit = (change: Change) => {
    const before = get().piece
    const piece = change(before)
    if (!canEdit() || piece === before) return
    const isOwn = !get().dictationSnapshot
    keepPiece(edited(get(), isOwn ? withNewIdIfEmptied(before, piece) : piece))
  }

  /**
   * An edit of the child's own piece only: not while a lesson or a game has borrowed the editor.
   */
  const restructure = (change: Change) => {
    if (!get().dictationSnapshot) edit(change)
  }

  const goTo = (history: ReturnType<typeof undone>) => {
    if (history) keepPiece(history)
  }

  /**
   * Shows the child's own piece that has loaded late. While the editor is borrowed, it waits aside.
   */
  const bringLate = ({ piece, hiddenNoteCount, ...others }: ReturnType<typeof fieldsOf>) => {
    const { dictationSnapshot } = get()
    if (dictationSnapshot) set({ ...others, dictationSnapshot: { ...dictationSnapshot, piece } })
    else set({ ...others, piece, hiddenNoteCount })
  }

  return {
    ...startingFields(),

    loadPiece: (piece) =>
      keepPiece({
        ...freshHistory(piece),
        dictationSnapshot: null,
        isDraftLoaded: true,
        savedSig: saveSignature(piece),
      }),
    showDraft: (piece, savedSig, settings) =>
      set({
        ...settings,
        ...freshHistory(piece),
        dictationSnapshot: null,
        isDraftLoaded: true,
        savedSig,
        hiddenNoteCount: countHiddenNotes(piece),
      }),
    markSaved: (saved, written = get().piece) => {
      const { piece, dictationSnapshot } = get()
      if (dictationSnapshot || piece.id !== written.id) return
      const title = piece.title === written.title ? saved.title : piece.title
      const history = savedAs(get(), written.id, saved.id)
      const kept = piece === written ? saved : { ...history.piece, title }
      keepPiece({ ...history, piece: kept, savedSig: saveSignature(saved) })
    },
    markMoved: (id, newId) => {
      const { dictationSnapshot: own, savedSig } = get()
      if (!own) return keepPiece(savedAs(get(), id, newId))
      const moved = savedAs(own, id, newId)
      set({ dictationSnapshot: moved })
      if (own.piece.id === id) void saveDraft(moved.piece, settingsOf(get()), savedSig)
    },
    markDeleted: (id) => {
      if (get().piece.id === id) keep({ savedSig: '' })
    },
    beginDictation: (piece) => {
      const { dictationSnapshot, piece: own, undoStack, redoStack } = get()
      set({
        ...freshHistory(piece),
        dictationSnapshot: dictationSnapshot ?? { piece: own, undoStack, redoStack },
        hiddenNoteCount: 0,
      })
    },
    endDictation: () => {
      const own = get().dictationSnapshot
      if (!own) return
      const hiddenNoteCount = countHiddenNotes(own.piece)
      set({ ...withHistory(own), dictationSnapshot: null, hiddenNoteCount })
    },

    setView: (view) => set({ view }),
    setStaffMode: (staffMode) => set({ staffMode }),
    setCoverNotes: (coverNotes) => set({ coverNotes }),

    undo: () => goTo(undone(get())),
    redo: () => goTo(redone(get())),

    placeNote: (p, step, len = 1, vel) => edit((piece) => placeNote(piece, { p, step, len, vel })),
    removeNote: (p, step) => edit((piece) => removeNote(piece, step, p)),
    extendNote: (p, step, len) => edit((piece) => extendNote(piece, step, p, len)),
    clearNotes: () => edit(clearMelody),
    record: (piece, goesOn) => (goesOn ? adjust : edit)(() => piece),

    setLevel: (level) =>
      restructure((piece) => (piece.level === level ? piece : { ...piece, level })),
    setScale: (scaleId, tonic) => restructure((piece) => withScale(piece, scaleId, tonic)),
    setCycle: (cycleId) => restructure((piece) => changePieceCycle(piece, cycleId)),
    setTempoBpm: (bpm) => adjust((piece) => withBpm(piece, bpm)),

    addSection: () => restructure(addSection),
    removeSection: (letter) => restructure((piece) => removeSection(piece, letter)),
    selectSection: (letter) => {
      const { dictationSnapshot, piece } = get()
      if (!dictationSnapshot && piece.current !== letter)
        adjust((piece) => selectSection(piece, letter))
    },
    appendToOrder: (letter) => restructure((piece) => appendToOrder(piece, letter)),
    removeFromOrder: (index) => restructure((piece) => removeFromOrder(piece, index)),

    setTitle: (title) => adjust((piece) => ({ ...piece, title })),
    setAuthorCode: (authorCode) => adjust((piece) => ({ ...piece, authorCode })),
    loadExample: () =>
      restructure((piece) => {
        const example = withExampleMelody(piece)
        return example === piece
          ? piece
          : { ...example, id: withNewIdIfEmptied(piece, clearMelody(piece)).id }
      }),
    resetPiece: (piece = firstPiece()) =>
      keepPiece({
        ...freshHistory(piece),
        dictationSnapshot: null,
        isDraftLoaded: true,
        showNumbers: true,
        showPatterns: true,
      }),

    // One of the two stays on: not every child can tell the stones by their colours alone.
    setShowNumbers: (showNumbers) => {
      if (showNumbers || get().showPatterns) keep({ showNumbers })
    },
    setShowPatterns: (showPatterns) => {
      if (showPatterns || get().showNumbers) keep({ showPatterns })
    },
    setClickEnabled: (clickEnabled) => keep({ clickEnabled }),
    setVolume: (volume) => keep({ volume: Math.min(1, Math.max(0, volume)) }),
    setPadLayout: (padLayout) => keep({ padLayout }),
    setRecordMode: (recordMode) => set({ recordMode }),
    setPlaybackState: (change) => set(change),

    initDraft: async () => {
      const isSettled = () => get().isDraftLoaded || get().dictationSnapshot !== null
      if (isSettled()) return
      const draft = await loadDraft()
      if (isSettled()) return
      if (draft) return set(fieldsOf(draft))
      set({ isDraftLoaded: true })
      const { piece } = get()
      const isUntouched = () => (get().dictationSnapshot ?? get()).piece === piece
      onceOpenedLate(async () => {
        // Where the child has begun another piece meanwhile, that one stays, and writing it moves
        // the late draft to the library.
        if (!isUntouched()) return keep({})
        const late = await loadDraft()
        if (late && isUntouched()) bringLate(fieldsOf(late))
      })
    },
  }
})

useEditorStore.subscribe(({ volume }) => changeVolume(volume))
