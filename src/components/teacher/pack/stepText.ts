import type { PackStep } from '@tuvo/lessons'
import type { Locale } from '@tuvo/theory'
import type { Translate } from '../../../i18n'

/** What a step asks of the children, in words; an example is shown instead. */
export function stepText(
  step: Exclude<PackStep, { kind: 'example' }>,
  language: Locale,
  t: Translate,
): string {
  switch (step.kind) {
    case 'task':
      return step.text[language]
    case 'home_game':
      return t('teacher.pack.homeGame', { rounds: step.rounds })
    case 'dictation_set':
      return t('teacher.pack.dictation', { count: step.set.items.length })
  }
}
