export { importHandoffFromQuery, importHandoffRecord, receiveBridgeHandoff } from './arrivals'
export { openInKorvo } from './openInKorvo'
export {
  type PendingClips,
  savePendingImport,
  stageKorvoClips,
  usePendingImport,
} from './pendingImport'
