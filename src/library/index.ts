// Importing files has a door of its own, './importFile': the editor needs none of it.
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
