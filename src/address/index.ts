export * from './parseRoute'
export * from './path'
export { firstOpenWeek, startHashFor } from './pathStart'
