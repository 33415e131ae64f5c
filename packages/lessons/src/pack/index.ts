export * from './check'
export * from './level'
export * from './schema'
export * from './steps'
