import type { GridCheck } from '@tuvo/lessons'
import type { TextKey, TextMessage } from '../../i18n'
import type { MissingRule } from './checks'

/** "Start on red" or "end on number 5": how a melody has to begin or end. */
export function homeOrDegreeMessage(stem: 'start' | 'end', degree: number): TextMessage {
  if (degree === 1 || degree === 8) return { key: `ek.check.${stem}Home` }
  return { key: `ek.check.${stem}Degree`, values: { d: degree } }
}

/** The two red stones told apart, or a stone by its number. */
function exactMessage(stem: 'end' | 'need', otherKey: TextKey, degree: number): TextMessage {
  if (degree === 8) return { key: `ek.check.${stem}UpperHome` }
  if (degree === 1) return { key: `ek.check.${stem}LowerHome` }
  return { key: otherKey, values: { d: degree } }
}

function tilesMessage({ tiles, minTiles }: GridCheck): TextMessage {
  if (tiles) return { key: 'ek.check.needTiles', values: { n: tiles } }
  if (minTiles) return { key: 'ek.check.needMin', values: { n: minTiles } }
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
} as const

/** What the mascot says to a piece that misses a rule. */
export function checkMissingMessage(missing: MissingRule, check: GridCheck): TextMessage {
  switch (missing) {
    case 'last':
      return homeOrDegreeMessage('end', check.lastDegree ?? 1)
    case 'exact':
      return exactMessage('end', 'ek.check.endDegree', check.lastExact ?? 1)
    case 'uses':
      return exactMessage('need', 'ek.check.needUse', check.uses ?? 8)
    case 'distinct':
      return { key: 'ek.check.needDistinct', values: { n: check.distinct ?? 2 } }
    case 'tiles':
      return tilesMessage(check)
    default:
      return { key: plainKeys[missing] }
  }
}
