import {
  type DictationQuestion,
  moveSetItem,
  removeSetItem,
  setItemScoreLength,
  targetPieceForQuestion,
} from '@tuvo/kiremo'
import { Button } from '@tuvo/ui'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useGameAudio } from '../../../audio'
import { replaceSetItems } from '../../../classroom/sets'
import type { SetRecord } from '../../../db'
import { useTwoTap } from '../../../platform'
import { questionMeta } from '../../games/sets/questionMeta'
import { IkonAsagi, IkonOynat, IkonYukari } from '../../ikon'
import { TwoTapButton } from '../../shell/TwoTapButton'

interface SetEditorProps {
  record: SetRecord
  onChanged(): void
}

/** The questions of a set: to hear, to order and to remove. Each change is stored at once. */
export function SetEditor({ record, onChanged }: SetEditorProps) {
  const { t } = useTranslation()
  const audio = useGameAudio()
  const twoTap = useTwoTap()
  const [hasFailed, setHasFailed] = useState(false)
  const { items } = record.set

  const save = async (changed: readonly DictationQuestion[]) => {
    const isStored = (await replaceSetItems(record, changed)) !== null
    setHasFailed(!isStored)
    if (isStored) onChanged()
  }

  return (
    <div className="set-editor">
      <p className="g-hint">{t('teacher.sets.editor.toneWarning')}</p>
      <ol>
        {items.map((question, index) => {
          const n = index + 1
          return (
            <li key={n}>
              <span className="set-editor-name">
                <b>{t('games.teacher.questionN', { n })}</b>
                <span className="g-hint">{questionMeta(question, t)}</span>
              </span>
              <Button
                isIcon
                size="small"
                aria-label={t('games.teacher.previewLabel', { n })}
                onClick={() => audio.playPieceOnce(targetPieceForQuestion(question))}
              >
                <IkonOynat />
              </Button>
              <Button
                isIcon
                size="small"
                aria-label={t('teacher.sets.editor.up', { n })}
                disabled={index === 0}
                onClick={() => save(moveSetItem(items, index, -1))}
              >
                <IkonYukari />
              </Button>
              <Button
                isIcon
                size="small"
                aria-label={t('teacher.sets.editor.down', { n })}
                disabled={n === items.length}
                onClick={() => save(moveSetItem(items, index, 1))}
              >
                <IkonAsagi />
              </Button>
              <label className="desk-pick">
                <input
                  type="checkbox"
                  checked={question.scoreLength}
                  onChange={(event) => save(setItemScoreLength(items, index, event.target.checked))}
                />
                {t('games.teacher.scoreLength')}
              </label>
              <TwoTapButton
                isQuiet
                isRisky
                size="small"
                twoTap={twoTap}
                tapId={String(index)}
                question={t('teacher.sets.deleteConfirm')}
                aria-label={t('games.teacher.removeLabel', { n })}
                disabled={items.length === 1}
                onConfirm={() => save(removeSetItem(items, index))}
              >
                {t('games.teacher.remove')}
              </TwoTapButton>
            </li>
          )
        })}
      </ol>
      {items.length === 1 && <p className="g-hint">{t('teacher.sets.editor.lastQuestion')}</p>}
      <p role="alert">{hasFailed && t('teacher.sets.editor.failed')}</p>
    </div>
  )
}
