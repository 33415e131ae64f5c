import { Button } from '@tuvo/ui'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { SetRecord } from '../../../db'
import type { useTwoTap } from '../../../platform'
import { TwoTapButton } from '../../shell/TwoTapButton'
import { SetEditor } from './SetEditor'

interface SetRowProps {
  record: SetRecord
  twoTap: ReturnType<typeof useTwoTap>
  isLive: boolean
  isOpen: boolean
  onToggle(): void
  onRename(title: string): void
  onDuplicate(): void
  onDelete(): void
  onSend(): void
  /** The questions were changed and stored. */
  onChanged(): void
}

/** The name is stored when the teacher leaves the field; a blank one never is. */
function SetName({ title, onRename }: { title: string; onRename(title: string): void }) {
  const { t } = useTranslation()
  const [typed, setTyped] = useState(title)
  const leave = () => {
    const name = typed.trim()
    setTyped(name || title)
    if (name && typed !== title) onRename(name)
  }
  return (
    <label className="g-field">
      <span className="sr-only">{t('teacher.sets.rename')}</span>
      <input
        maxLength={60}
        autoComplete="off"
        value={typed}
        onChange={(event) => setTyped(event.target.value)}
        onBlur={leave}
        onKeyDown={(event) => event.key === 'Enter' && event.currentTarget.blur()}
      />
    </label>
  )
}

export function SetRow(props: SetRowProps) {
  const { record, twoTap, isLive, isOpen, onToggle, onRename } = props
  const { onDuplicate, onDelete, onSend, onChanged } = props
  const { t } = useTranslation()
  const { title, items } = record.set
  return (
    <li className="set-row">
      <SetName key={title} title={title} onRename={onRename} />
      <span className="g-hint">{t('teacher.sets.count', { count: items.length })}</span>
      <span className="set-row-buttons">
        <Button
          size="small"
          disabled={!isLive}
          title={isLive ? undefined : t('teacher.sets.needLive')}
          onClick={onSend}
        >
          {t('teacher.sets.send')}
        </Button>
        <Button size="small" aria-expanded={isOpen} onClick={onToggle}>
          {t(`teacher.sets.${isOpen ? 'close' : 'open'}`)}
        </Button>
        <Button size="small" isQuiet onClick={onDuplicate}>
          {t('teacher.sets.duplicate')}
        </Button>
        <TwoTapButton
          isQuiet
          isRisky
          size="small"
          twoTap={twoTap}
          tapId={record.id}
          question={t('teacher.sets.deleteConfirm')}
          onConfirm={onDelete}
        >
          {t('teacher.sets.delete')}
        </TwoTapButton>
      </span>
      {isOpen && <SetEditor record={record} onChanged={onChanged} />}
    </li>
  )
}
