import { formatPercentsSummary } from '@tuvo/kiremo'
import { cycleById } from '@tuvo/theory'
import { levelName, type Translate } from '../../../i18n'
import type { Dictation } from './useDictation'

/** What goes on, in words. */
export function dictationInfo({ open, progress, ending }: Dictation, t: Translate): string {
  if (open && progress)
    return t('games.dictation.startedSet', {
      n: open.index + 1,
      total: progress.items.length,
      level: levelName(open.question.level, t),
      cycle: t(`games.cycles.${cycleById(open.question.cycleId).id}`),
    })
  if (open) return t('games.dictation.started')
  if (progress && ending === 'setFinished')
    return t('games.dictation.setFinished', { line: formatPercentsSummary(progress.results) })
  return t(ending ? 'games.dictation.finished' : 'games.dictation.idle')
}
