// What the games are written with. A game is a file with its rules and, beside them, the way to win
// it; `spot.ts` is one to read. Its place is one row in ../index.ts.

export * from './arrows'
export * from './degrees'
export * from './fields'
export * from './game'
export * from './levels'
export * from './notes'
export * from './report'
export * from './search'
export * from './sections'
export * from './starters'
export * from './taps'
export * from './traps'
export * from './tunes'
export * from './wagons'
export * from './way'
