export { canOpenDatabase, isDatabaseAvailable, openAppDb } from './open'
export {
  deletePieceRecord,
  getPieceRecord,
  listPieceRecords,
  savePieceRecord,
} from './pieces'
export { deleteRecord, putRecord, readAllRecords, writeRecord } from './records'
export { deleteSetRecord, listSetRecords, putSetRecord, type SetRecord } from './sets'
export { changeSetting, getSetting, putSetting, removeSetting } from './settings'
