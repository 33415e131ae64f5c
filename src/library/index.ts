// './importFile' is imported by itself, so that the editor doesn't load it.
export {
  deleteLibraryPiece,
  duplicateLibraryPiece,
  getLibraryPiece,
  listLibraryPieces,
  MAX_TITLE_LENGTH,
  openPieceInEditor,
  renameLibraryPiece,
  type SaveOutcome,
  saveCurrentPiece,
  saveLessonPiece,
  savePieceAs,
  startNewPiece,
  storePiece,
} from './operations'
export { useIsUnsaved } from './useIsUnsaved'
