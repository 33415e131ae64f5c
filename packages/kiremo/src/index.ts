export type * from './piece/types'
