export * from './bytes'
export { CHILD_NAME_KEYS, childNameKeysIn } from './childNames'
export { type ClipsImport, type ClipsStats, midiToKoma, pieceFromKorvoClips } from './clips/convert'
export { clipsStepValue } from './clips/grid'
export { isKorvoClipsText, type KorvoClips, parseKorvoClips } from './clips/read'
export { type ScaleSuggestion, suggestScale } from './clips/suggest'
export { cutText } from './cutText'
export * from './dictation/generate'
export * from './dictation/items'
export * from './dictation/ladder'
export * from './dictation/question'
export * from './dictation/rows'
export * from './dictation/score'
export * from './dictation/set'
export * from './dictation/settings'
export * from './dictation/shareCode'
export { pieceToFile, serializePieceJson } from './file/fromPiece'
export {
  MAX_FILE_TEXT,
  type PieceTextError,
  type PieceTextResult,
  pieceFromFileText,
} from './file/fromText'
export { pieceFileName } from './file/name'
export {
  canonicalizeKiremoFile,
  type KiremoParseError,
  type KiremoParseResult,
  parseKiremoJson,
} from './file/read'
export { kiremoFileSchema } from './file/rules'
export {
  type KiremoEvent,
  type KiremoFile,
  type KiremoTrack,
  STUDENT_CODE_PATTERN,
} from './file/schema'
export { filePitchSystem, fileScaleKind } from './file/systems'
export { type FileReading, isFreeLevel, pieceFromFile } from './file/toPiece'
export * from './games/duet'
export * from './games/homeTune'
export { newId } from './id'
export { wordIssue } from './issues'
export * from './library/record'
export * from './library/saved'
export * from './library/usable'
export { readMidiFile, readVarLength } from './midi/read'
export {
  type MidiImportChoice,
  type MidiImportError,
  type MidiImportResult,
  type MidiImportStats,
  type MidiImportWarning,
  pieceFromMidi,
} from './midi/toPiece'
export { type MidiLoss, writeMidiFile } from './midi/write'
export * from './piece/create'
export * from './piece/cycle'
export * from './piece/edit'
export * from './piece/example'
export * from './piece/level'
export * from './piece/notes'
export * from './piece/scale'
export * from './piece/sections'
export * from './piece/timeline'
export type * from './piece/types'
export * from './random'
export { crc32 } from './zip/crc32'
export { InflateError, inflateRaw } from './zip/inflate'
export {
  importZipPieces,
  MAX_ARCHIVE_BYTES,
  type ZipImportError,
  type ZipImportResult,
} from './zip/pieces'
export { type ReadZipOptions, readZip } from './zip/read'
export { isValidZipName, writeZip, type ZipEntry } from './zip/write'
