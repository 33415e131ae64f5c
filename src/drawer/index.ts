export {
  forget,
  keep,
  keepText,
  onKept,
  onLaidOut,
  openKept,
  readKept,
  readKeptText,
  whenKept,
} from './kept'
export { KEPT, KEPT_SETTINGS } from './keys'
