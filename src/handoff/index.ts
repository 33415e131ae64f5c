export { importHandoffFromQuery, importHandoffRecord, receiveBridgeHandoff } from './arrivals'
export { type KorvoOutcome, openInKorvo } from './openInKorvo'
export {
  type PendingClips,
  savePendingImport,
  stageKorvoClips,
  usePendingImport,
} from './pendingImport'
