import { formatPercentsSummary } from '@tuvo/kiremo'
import type { TFunction } from 'i18next'
import type { Dictation } from './useDictation'

/** What goes on, in words. */
export function dictationInfo({ open, progress, ending }: Dictation, t: TFunction): string {
  if (open && progress)
    return t('games.dictation.startedSet', {
      n: open.index + 1,
      total: progress.items.length,
      level: t(`editor.levels.${open.question.level}.name`),
      cycle: t(`games.cycles.${open.question.cycleId}`),
    })
  if (open) return t('games.dictation.started')
  if (progress && ending === 'setFinished')
    return t('games.dictation.setFinished', { line: formatPercentsSummary(progress.results) })
  return t(ending ? 'games.dictation.finished' : 'games.dictation.idle')
}
