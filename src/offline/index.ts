export { installViewFor, useInstallStore } from './install'
