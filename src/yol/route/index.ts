export * from './fragment'
export { firstOpenWeek, startHashFor } from './start'
