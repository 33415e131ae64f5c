import { parseShareCode, playableSetItems } from '@tuvo/kiremo'
import { useCallback, useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useIsLive } from '../../../classroom/liveTeacher'
import { createSet, deleteSet, duplicateSet, listSets, renameSet } from '../../../classroom/sets'
import type { ActionMessage } from '../../../cloud'
import type { SetRecord } from '../../../db'
import { useTwoTap, whenReleased } from '../../../platform'
import { MessageLine } from '../../shell/MessageLine'
import { useLatestAnswer } from '../../shell/useLatestAnswer'
import { useSendToClass } from '../live/useSendToClass'
import { ImportSet } from './ImportSet'
import { SetRow } from './SetRow'
import './sets.css'

const refused: ActionMessage = { key: 'teacher.sets.editor.failed', kind: 'error' }
const outcomes: Record<'sent' | 'failed', ActionMessage> = {
  sent: { key: 'teacher.sets.sent', kind: 'ok' },
  failed: { key: 'teacher.sets.sendFailed', kind: 'error' },
}

/** The dictation sets of this device. */
export function SetsSection() {
  const { t } = useTranslation()
  const latest = useLatestAnswer()
  const twoTap = useTwoTap()
  const isLive = useIsLive()
  const { send, outcome, forget } = useSendToClass()
  const [sets, setSets] = useState<SetRecord[]>()
  const [openId, setOpenId] = useState<string>()
  const [message, setMessage] = useState<ActionMessage>()

  const reload = useCallback(() => latest(listSets(), setSets), [latest])
  useEffect(() => {
    void reload()
  }, [reload])

  /** Shows how a change went, as a full device may refuse it. */
  const change = async (changed: Promise<unknown>, success?: ActionMessage) => {
    const isStored = Boolean(await changed)
    forget()
    setMessage(isStored ? success : refused)
    await reload()
    return isStored
  }

  /**
   * Stores a name. The teacher leaves its field by pressing something else, often in the same row,
   * so the list must not move before that press has ended.
   */
  const rename = async (record: SetRecord, title: string) => {
    const renamed = await renameSet(record, title)
    if (renamed) setSets((shown) => shown?.map((set) => (set.id === record.id ? renamed : set)))
    await whenReleased()
    await change(Promise.resolve(renamed))
  }

  const importSet = async (code: string) => {
    const read = parseShareCode(code)
    const count = read.ok ? playableSetItems(read.value).length : 0
    if (read.ok && count > 0)
      return change(createSet(read.value), {
        key: 'teacher.sets.saved',
        values: { count },
        kind: 'ok',
      })
    forget()
    setMessage({ key: `teacher.sets.${read.ok ? 'noValid' : 'unreadable'}`, kind: 'error' })
    return false
  }

  return (
    <section className="desk-section" aria-label={t('teacher.tabs.sets')}>
      <ImportSet onImport={importSet} />
      <MessageLine message={outcome ? outcomes[outcome] : message} />
      {sets?.length === 0 && <p className="g-hint">{t('teacher.sets.empty')}</p>}
      <ul className="desk-rows">
        {sets?.map((record) => (
          <SetRow
            key={record.id}
            record={record}
            twoTap={twoTap}
            isLive={isLive}
            isOpen={record.id === openId}
            onToggle={() => setOpenId(record.id === openId ? undefined : record.id)}
            onRename={(title) => rename(record, title)}
            onDuplicate={() => change(duplicateSet(record, t('teacher.sets.copySuffix')))}
            onDelete={() => change(deleteSet(record.id))}
            onSend={() => send({ kind: 'dictation_set', payload: { set: record.set } })}
            onChanged={reload}
          />
        ))}
      </ul>
    </section>
  )
}
