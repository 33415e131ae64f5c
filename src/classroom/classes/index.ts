export { cloudClassSource } from './cloud'
export { localClassSource } from './local'
export type { ClassPieceItem, ClassSource, JoinCard, TaughtClass, TaughtStudent } from './source'
