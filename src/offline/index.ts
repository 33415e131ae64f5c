export { installViewFor, useInstallStore } from './install'
export { isServedOffline } from './registration'
export { reopenIfReplaced, type ServedPage } from './replaced'
