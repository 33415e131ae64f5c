export {
  forget,
  keep,
  keepText,
  keptKeys,
  onKept,
  onLaidOut,
  openKept,
  readKept,
  readKeptText,
  whenKept,
} from './kept'
export { KEPT, KEPT_SETTINGS } from './keys'
export { followOtherWindows, tellOtherWindows } from './turn'
