import { Button } from '@tuvo/ui'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOynat } from '../../ikon'
import type { OpenSetResult } from '../dictation/useDictation'

interface TakeSetPanelProps {
  openSet: (code: string) => OpenSetResult
  disabled: boolean
}

function bringIntoSight(element: HTMLElement | null): void {
  element?.scrollIntoView({ block: 'nearest' })
}

/** Where a child puts in the code that the teacher gave. */
export function TakeSetPanel({ openSet, disabled }: TakeSetPanelProps) {
  const { t } = useTranslation()
  const [code, setCode] = useState('')
  const [result, setResult] = useState<OpenSetResult | null>(null)
  return (
    <details
      className="set-panel"
      onToggle={(event) => event.currentTarget.open && bringIntoSight(event.currentTarget)}
      data-testid="take-set"
    >
      <summary>{t('games.takeSet.summary')}</summary>
      <label className="g-field">
        {t('games.takeSet.inputLabel')}
        <textarea
          rows={3}
          placeholder={t('games.takeSet.placeholder')}
          value={code}
          onChange={(event) => setCode(event.target.value)}
        />
      </label>
      <Button isPrimary disabled={disabled} onClick={() => setResult(openSet(code))}>
        <IkonOynat /> {t('games.takeSet.open')}
      </Button>
      <p role="status">
        {result?.ok && t('games.takeSet.started', { count: result.count })}
        {result?.ok === false && (
          <span ref={bringIntoSight}>{t(`games.takeSet.${result.reason}`)}</span>
        )}
      </p>
    </details>
  )
}
