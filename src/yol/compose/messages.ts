import type { GridCheck } from '@tuvo/lessons'
import type { MissingRule } from './checks'

/** A text by its key, with the numbers it names. */
export interface CheckMessage {
  key: string
  params?: { d: number } | { n: number }
}

/** "Start on red" or "end on number 5": how a melody has to begin or end. */
export function homeOrDegreeMessage(stem: 'start' | 'end', degree: number): CheckMessage {
  if (degree === 1 || degree === 8) return { key: `ek.check.${stem}Home` }
  return { key: `ek.check.${stem}Degree`, params: { d: degree } }
}

/** The two red stones told apart, or a stone by its number. */
function exactMessage(stem: 'end' | 'need', otherKey: string, degree: number): CheckMessage {
  if (degree === 8) return { key: `ek.check.${stem}UpperHome` }
  if (degree === 1) return { key: `ek.check.${stem}LowerHome` }
  return { key: otherKey, params: { d: degree } }
}

function tilesMessage({ tiles, minTiles }: GridCheck): CheckMessage {
  if (tiles) return { key: 'ek.check.needTiles', params: { n: tiles } }
  if (minTiles) return { key: 'ek.check.needMin', params: { n: minTiles } }
  return { key: 'ek.check.needSome' }
}

const plainKeys = {
  match: 'ek.check.needMatch',
  notLast: 'ek.check.notEndHome',
  leap: 'ek.check.needLeap',
  stepwise: 'ek.check.needStepwise',
  lens: 'ek.check.needRhythm',
  long: 'ek.check.needLong',
  rest: 'ek.check.needRest',
  starts: 'ek.check.needStarts',
  lastLen: 'ek.check.needLastLong',
  motifRepeat: 'mm.check.needRepeat',
  motifUp: 'mm.check.needUp',
  motifDown: 'mm.check.needDown',
  edit: 'ek.check.needEdit',
}

/** What the mascot says to a piece that misses a rule. */
export function checkMissingMessage(missing: MissingRule, check: GridCheck): CheckMessage {
  switch (missing) {
    case 'last':
      return homeOrDegreeMessage('end', check.lastDegree ?? 1)
    case 'exact':
      return exactMessage('end', 'ek.check.endDegree', check.lastExact ?? 1)
    case 'uses':
      return exactMessage('need', 'ek.check.needUse', check.uses ?? 8)
    case 'distinct':
      return { key: 'ek.check.needDistinct', params: { n: check.distinct ?? 2 } }
    case 'tiles':
      return tilesMessage(check)
    default:
      return { key: plainKeys[missing] }
  }
}
