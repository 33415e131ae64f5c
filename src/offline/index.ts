export { installViewFor, useInstallStore } from './install'
export { reopenIfReplaced } from './replaced'
