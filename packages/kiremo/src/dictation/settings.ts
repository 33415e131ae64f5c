/*
 * Lays a change over the dictation settings, then fits cycle and enrichment to the merged level,
 * so a new level also puts the old values to the test. An unsuitable cycle gives way to the
 * level's first one in the region.
 */
import { cyclesForLevel, type Region } from '@tuvo/theory'
import { canEnrich, type DictationSettings } from './generate'

/** Changes the settings, and replaces what the level doesn't offer. */
export function mergeDictationConfig(
  settings: DictationSettings,
  change: Partial<DictationSettings>,
  region: Region = 'tr',
): DictationSettings {
  const merged = { ...settings, ...change }
  const cycles = cyclesForLevel(merged.level, region)
  const isOffered = cycles.some(({ id }) => id === merged.cycleId)
  return {
    ...merged,
    cycleId: isOffered ? merged.cycleId : (cycles[0]?.id ?? merged.cycleId),
    enrich: Boolean(merged.enrich) && canEnrich(merged.level),
  }
}
