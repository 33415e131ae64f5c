export { canOpenDatabase, isDatabaseAvailable, openAppDb } from './open'
export {
  deletePieceRecord,
  getPieceRecord,
  listPieceRecords,
  savePieceRecord,
} from './pieces'
export { deleteRecord, putRecord, readAllRecords, writeRecord } from './records'
export { deleteSetRecord, listSetRecords, putSetRecord, type SetRecord } from './sets'
export {
  changeSetting,
  getSetting,
  putSetting,
  putSettings,
  readSettings,
  removeSetting,
  type SettingsEntry,
} from './settings'
export { changeTogether, type Stores } from './together'
