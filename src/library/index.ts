export {
  type FileImportError,
  type FileImportOutcome,
  type ImportedFile,
  importPieceFile,
  type MidiChoice,
} from './importFile'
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
  savePieceAs,
  startNewPiece,
  storePiece,
} from './operations'
export { useIsUnsaved } from './useIsUnsaved'
