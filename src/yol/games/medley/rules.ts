import { isHomeDegree, type MedleyLevel, type MedleyRule } from '@tuvo/lessons'
import type { TextMessage } from '../../../i18n'

export type BridgeHint = 'empty' | 'jump' | 'home' | 'more' | 'fewer'

/** The notes that a bridge joins. */
export interface BridgeEnds {
  from: number
  to: number
}

function hasJump(line: number[], max: number): boolean {
  return line.some((degree, index) => index > 0 && Math.abs(degree - line[index - 1]) > max)
}

/** What is wrong with a finished bridge; nothing when it holds. */
export function checkMedleyBridge(
  rule: MedleyRule,
  { from, to }: BridgeEnds,
  bridge: number[],
): BridgeHint | undefined {
  if (bridge.length === 0) return 'empty'
  if (rule.type === 'steps') return hasJump([from, ...bridge, to], rule.max) ? 'jump' : undefined
  if (rule.type === 'home') return bridge.some(isHomeDegree) ? undefined : 'home'
  if (bridge.length === rule.k) return undefined
  return bridge.length < rule.k ? 'more' : 'fewer'
}

/** What is wrong with a bridge that isn't finished, if more stones can't mend it. */
export function bridgeWarning(
  rule: MedleyRule,
  ends: BridgeEnds,
  bridge: number[],
  slots: number,
): BridgeHint | undefined {
  const hint = checkMedleyBridge(rule, ends, bridge)
  if (!hint || hint === 'empty') return undefined
  const isFull = bridge.length >= slots
  const jumpsAlready = rule.type === 'steps' && hasJump([ends.from, ...bridge], rule.max)
  return isFull || jumpsAlready || hint === 'fewer' ? hint : undefined
}

/** Whether the pads can join two notes at all. */
export function bridgeExists(
  rule: MedleyRule,
  ends: BridgeEnds,
  slots: number,
  pads: number[],
): boolean {
  const canGrow = (bridge: number[]): boolean =>
    pads.some((pad) => {
      const longer = [...bridge, pad]
      if (!checkMedleyBridge(rule, ends, longer)) return true
      return longer.length < slots && canGrow(longer)
    })
  return canGrow([])
}

/** The notes on both sides of each gap between pieces. */
export function gapsOf(pieces: number[][]): BridgeEnds[] {
  return pieces.slice(1).map((next, index) => {
    const piece = pieces[index]
    return { from: piece[piece.length - 1] ?? 1, to: next[0] ?? 1 }
  })
}

export function isJoinable(
  rule: MedleyRule,
  pieces: number[][],
  slots: number,
  pads: number[],
): boolean {
  return gapsOf(pieces).every((ends) => bridgeExists(rule, ends, slots, pads))
}

/** The first of the tunes that can follow each other, in that order; nothing where none can. */
export function joinableOrder(
  { rule, slots, pieces }: MedleyLevel,
  tunes: number[][],
  pads: number[],
): number[][] | undefined {
  const known = new Map<string, boolean>()
  const joins = (left: number[], right: number[]) => {
    const [ends] = gapsOf([left, right])
    const key = `${ends.from} ${ends.to}`
    const isKnown = known.get(key) ?? bridgeExists(rule, ends, slots, pads)
    known.set(key, isKnown)
    return isKnown
  }
  const goOn = (chosen: number[][]): number[][] | undefined => {
    if (chosen.length === pieces) return chosen
    for (const tune of tunes) {
      const canFollow = chosen.length === 0 || joins(chosen[chosen.length - 1], tune)
      const order = canFollow && !chosen.includes(tune) && goOn([...chosen, tune])
      if (order) return order
    }
    return undefined
  }
  return goOn([])
}

export interface MedleyNote {
  d: number
  isBridge: boolean
}

/** Every piece with the bridge behind it. */
export function medleyGroups(pieces: number[][], bridges: number[][]): MedleyNote[][] {
  return pieces.map((notes, index) => [
    ...notes.map((d) => ({ d, isBridge: false })),
    ...(bridges[index] ?? []).map((d) => ({ d, isBridge: true })),
  ])
}

export function medleyRuleText(rule: MedleyRule): TextMessage {
  if (rule.type === 'steps') return { key: 'e4f.medley.ruleSteps', values: { max: rule.max } }
  if (rule.type === 'count') return { key: 'e4f.medley.ruleCount', values: { k: rule.k } }
  return { key: 'e4f.medley.ruleHome' }
}
