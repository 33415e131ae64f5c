import { Button } from '@tuvo/ui'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonYaz } from '../../ikon'
import { MessageLine } from '../../shell/MessageLine'
import type { Dictation } from '../dictation/useDictation'
import { SetCode } from './SetCode'
import { SetQuestions } from './SetQuestions'
import { MAX_SET_TITLE } from './useTeacherSet'
import './sets.css'

/** Adds what stands on the grid, until the teacher ends writing. */
function WritingTools({ dictation }: { dictation: Dictation }) {
  const { t } = useTranslation()
  const [scoreLength, setScoreLength] = useState(false)
  if (!dictation.isAuthoring)
    return (
      <Button isPrimary disabled={!dictation.isReady} onClick={dictation.startAuthoring}>
        <IkonYaz /> {t('games.teacher.write')}
      </Button>
    )
  return (
    <>
      <Button isPrimary onClick={() => dictation.addQuestion(scoreLength)}>
        {t('games.teacher.addQuestion')}
      </Button>
      <label className="g-switch">
        <input
          type="checkbox"
          checked={scoreLength}
          onChange={(event) => setScoreLength(event.target.checked)}
        />
        {t('games.teacher.scoreLength')}
      </label>
      <Button onClick={dictation.stopAuthoring}>{t('games.teacher.endWriting')}</Button>
    </>
  )
}

/** Where a teacher writes questions and gives them away as a set. */
export function TeacherSetPanel({ dictation }: { dictation: Dictation }) {
  const { t } = useTranslation()
  const [isUnfolded, setIsUnfolded] = useState(false)
  const { teacher, isAuthoring, previewQuestion } = dictation
  return (
    <details
      className="set-panel"
      open={isUnfolded || isAuthoring}
      onToggle={(event) => setIsUnfolded(event.currentTarget.open)}
      data-testid="teacher-set"
    >
      <summary>{t('games.teacher.summary')}</summary>
      <p className="g-hint">{t('games.teacher.hint')}</p>
      <div className="set-buttons">
        <WritingTools dictation={dictation} />
      </div>
      <label className="g-field">
        {`${t('games.teacher.setName')}:`}
        <input
          type="text"
          maxLength={MAX_SET_TITLE}
          placeholder={t('games.teacher.setNameDefault')}
          value={teacher.title}
          onChange={(event) => teacher.setTitle(event.target.value)}
        />
      </label>
      <SetQuestions items={teacher.items} onPreview={previewQuestion} onRemove={teacher.remove} />
      <SetCode teacher={teacher} />
      <MessageLine message={teacher.message} isAfloat />
    </details>
  )
}
