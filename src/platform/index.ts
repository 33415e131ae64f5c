export {
  actOnceOnDoubleTaps,
  DOUBLE_TAP_MS,
  DOUBLE_TAP_PX,
  isDoubleTap,
  isOfPointer,
  KNOWS_DOUBLE_TAPS,
  lastTouches,
  mouseClicks,
  QUICKLY_REPEATED,
} from './actOnce'
export { runsAsAppleApp } from './appleApp'
export { downloadFile } from './download'
export { closeMenu, floatingMenu } from './floatingMenu'
export { focusScreen, isEditableField, keepFocusedFieldVisible } from './focus'
export { currentHash, goOnceDone, replaceHash, subscribeHash, useHash } from './hash'
export { isRecord, readJson, writeJson } from './json'
export { keepSize } from './keepSize'
export { askToKeepStorage } from './keepStorage'
export { useKeptFocus } from './keptFocus'
export { type LatePart, useLatePart } from './latePart'
export { mediaMatches, REDUCED_MOTION, subscribeMedia, useMediaQuery, useScreenSize } from './media'
export { afterNextPicture } from './nextPicture'
export {
  answerTouch,
  capturePointer,
  isPressKey,
  isSoonAfter,
  keepClickFor,
  pressedByKey,
  touchMs,
  usePointerDown,
  usePress,
  whenReleased,
} from './press'
export { readQuery, removeQuery } from './query'
export { laterWhenSeen, whenSeen } from './seen'
export { pageStorage, safeSession, safeStorage } from './storage'
export { ACTS_ON_PRESS, installTapClickFix } from './taps'
export { useTwoTap } from './twoTap'
export { APP_VERSION } from './version'
export {
  overflowPx,
  readViewportMetrics,
  trackViewportHeight,
  usableViewportHeight,
} from './viewport'
