import { Button } from '@tuvo/ui'
import { useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { useTwoTap } from '../../../platform'
import { IkonKaydet, IkonOnay } from '../../ikon'
import { TwoTapButton } from '../../shell/TwoTapButton'
import type { TeacherSet } from './useTeacherSet'

/** Turns the questions into a code, to be copied or kept. */
export function SetCode({ teacher }: { teacher: TeacherSet }) {
  const { t } = useTranslation()
  const twoTap = useTwoTap()
  const field = useRef<HTMLTextAreaElement>(null)

  const copy = async () => {
    if (!teacher.code) return teacher.say('needCode')
    try {
      await navigator.clipboard.writeText(teacher.code)
      teacher.say('copied')
    } catch {
      field.current?.focus()
      field.current?.select()
      teacher.say('copySelected')
    }
  }

  return (
    <>
      <div className="set-buttons">
        <Button onClick={teacher.makeCode}>
          <IkonOnay /> {t('games.teacher.makeCode')}
        </Button>
        <TwoTapButton
          isRisky
          twoTap={twoTap}
          tapId="clear"
          question={t('games.teacher.clearConfirm')}
          onConfirm={teacher.clear}
        >
          {t('games.teacher.clear')}
        </TwoTapButton>
      </div>
      <label className="g-field">
        {t('games.teacher.codeLabel')}
        <textarea
          ref={field}
          rows={3}
          readOnly
          placeholder={t('games.teacher.codePlaceholder')}
          value={teacher.code}
        />
      </label>
      <div className="set-buttons">
        <Button onClick={copy}>{t('games.teacher.copyCode')}</Button>
        <Button onClick={teacher.saveToSets}>
          <IkonKaydet /> {t('games.teacher.saveToSets')}
        </Button>
      </div>
    </>
  )
}
