export { installViewFor, useInstallStore } from './install'
export { isServedOffline } from './registration'
export { reopenIfReplaced } from './replaced'
