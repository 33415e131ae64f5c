export { installViewFor, useInstallStore } from './install'
export { firstScreenShown, isServedOffline } from './registration'
export { reopenIfReplaced, type ServedPage } from './replaced'
