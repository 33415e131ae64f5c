// Importing files has a door of its own, './importFile': the editor needs none of it.
export { MAX_TITLE_LENGTH } from './freeTitle'
export {
  deleteLibraryPiece,
  duplicateLibraryPiece,
  getLibraryPiece,
  listLibraryPieces,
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
