import type { DictationQuestion } from '@tuvo/kiremo'
import { Button } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { IkonOynat, IkonSil } from '../../ikon'
import { questionMeta } from './questionMeta'

interface SetQuestionsProps {
  items: DictationQuestion[]
  onPreview: (question: DictationQuestion) => void
  onRemove: (index: number) => void
}

/** The questions that a set holds so far. */
export function SetQuestions({ items, onPreview, onRemove }: SetQuestionsProps) {
  const { t } = useTranslation()
  if (items.length === 0) return <p className="g-hint">{t('games.teacher.empty')}</p>
  return (
    <ol className="set-questions">
      {items.map((question, index) => {
        const n = index + 1
        return (
          <li key={n}>
            <strong>{t('games.teacher.questionN', { n })}</strong>
            <span className="g-hint">{questionMeta(question, t)}</span>
            <Button
              isIcon
              size="small"
              aria-label={t('games.teacher.previewLabel', { n })}
              onClick={() => onPreview(question)}
            >
              <IkonOynat />
            </Button>
            <Button
              size="small"
              aria-label={t('games.teacher.removeLabel', { n })}
              onClick={() => onRemove(index)}
            >
              <IkonSil /> {t('games.teacher.remove')}
            </Button>
          </li>
        )
      })}
    </ol>
  )
}
