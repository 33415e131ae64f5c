export {
  forget,
  keep,
  keepText,
  onKept,
  openKept,
  readKept,
  readKeptText,
  whenKept,
} from './kept'
export { KEPT, KEPT_SETTINGS } from './keys'
