import type { DictationQuestion } from '@tuvo/kiremo'
import { cycleById } from '@tuvo/theory'
import { levelName, type Translate } from '../../../i18n'

/** What a teacher should know of a question without hearing it. */
export function questionMeta(question: DictationQuestion, t: Translate): string {
  const { level, scaleId, cycleId, notes } = question
  return t('games.teacher.questionMeta', {
    level: levelName(level, t),
    scale: t(`games.scales.${scaleId === 'minor' ? 'minor' : 'major'}`),
    cycle: t(`games.cycles.${cycleById(cycleId).id}`),
    count: notes.length,
  })
}
