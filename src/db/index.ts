export {
  canOpenDatabase,
  databaseOpened,
  giveUpDatabase,
  isDatabaseAvailable,
  onceOpenedLate,
  openAppDb,
  waitForDatabase,
} from './open'
export { getPieceRecord, listPieceRecords, savePieceRecord } from './pieces'
export { deleteRecord, putRecord, putRecords, readAllRecords, writeRecord } from './records'
export { deleteSetRecord, listSetRecords, putSetRecord, type SetRecord } from './sets'
export {
  changeSetting,
  getSetting,
  putSetting,
  putSettings,
  readSettings,
  replaceDeviceSetting,
  type SettingsEntry,
} from './settings'
export { changeTogether, type Stores } from './together'
