import { Button } from '@tuvo/ui'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'

/** Takes in a set by the code that the dictation screen has made. */
export function ImportSet({ onImport }: { onImport(code: string): Promise<boolean> }) {
  const { t } = useTranslation()
  const [code, setCode] = useState('')
  const submit = async () => {
    if (await onImport(code)) setCode('')
  }
  return (
    <div className="set-import">
      <p className="g-hint">
        {t('teacher.sets.hint')}{' '}
        <a className="desk-link" href="#dikte">
          {t('teacher.sets.author')}
        </a>
      </p>
      <div className="desk-line">
        <label className="g-field">
          {t('teacher.sets.pasteLabel')}
          <textarea
            rows={2}
            autoComplete="off"
            spellCheck={false}
            placeholder={t('teacher.sets.placeholder')}
            value={code}
            onChange={(event) => setCode(event.target.value)}
          />
        </label>
        <Button onClick={submit}>{t('teacher.sets.import')}</Button>
      </div>
    </div>
  )
}
