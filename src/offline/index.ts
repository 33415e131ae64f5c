export { installViewFor, useInstallStore } from './install'
export { firstScreenShown, isServedOffline } from './registration'
export { reloadIfServed, reopenIfReplaced, type ServedPage } from './replaced'
