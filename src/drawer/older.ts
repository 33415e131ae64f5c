import { countFinished, joinRewards, parseProgress, parseRewards } from '@tuvo/lessons'
import type { SettingsEntry } from '../db'
import { readJson } from '../platform'
import { KEPT } from './keys'

/**
 * Earlier versions kept copies of the path and of the rewards without a number. After a kill, they
 * may hold more.
 */
export function newestTexts(copies: readonly SettingsEntry[]): Record<string, string> {
  const newest: Record<string, string> = {}
  for (const { id, value } of copies) {
    if (id === KEPT.progress) {
      const [copy, here] = [parseProgress(value), parseProgress(readJson(id))]
      if (countFinished(copy) > countFinished(here)) newest[id] = JSON.stringify(copy)
    }
    if (id === KEPT.rewards && value) {
      const joined = joinRewards(parseRewards(value), parseRewards(readJson(id)))
      newest[id] = JSON.stringify(joined)
    }
  }
  return newest
}
