import { type InboxEntry, latestFirst, stepFromActivity } from '@tuvo/lessons'
import { Button } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { useLiveStudent } from '../../classroom/liveStudent'
import { Zunu3D } from '../shell/Zunu3D'
import { ActivityBlock } from './ActivityBlock'

/**
 * Shows whether the child is connected, also to one who can't read: then Zunu is awake and the lamp
 * is lit.
 */
function Connection() {
  const { t } = useTranslation()
  const { isConnected, classLabel, studentCode, leave } = useLiveStudent()
  return (
    <div className="lesson-connection" data-connected={isConnected}>
      <Zunu3D size={96} mood={isConnected ? 'happy' : 'sleepy'} />
      <span className="lesson-lamp" aria-hidden="true" />
      <p role="status">
        {t(`live.status.${isConnected ? 'connected' : 'waiting'}`, {
          classCode: classLabel,
          code: studentCode,
        })}
      </p>
      <Button onClick={leave}>{t('live.status.leave')}</Button>
    </div>
  )
}

/** Whether an activity needn't be opened first. A step can be begun right from the list. */
const opensItself = ({ activity, submitted }: InboxEntry) =>
  !submitted && stepFromActivity(activity).kind === 'task'

/** What the teacher has sent so far, the newest first. */
export function LessonInbox() {
  const { t } = useTranslation()
  const inbox = latestFirst(useLiveStudent((state) => state.inbox))
  const openId = useLiveStudent((state) => state.openId)
  const next = inbox.find(
    (entry) => !entry.closed && (entry.isNew || (entry.activity.id === openId && !entry.submitted)),
  )
  return (
    <>
      <Connection />
      {!next && <p className="g-bubble lesson-empty">{t('live.inbox.empty')}</p>}
      <ul className="lesson-inbox">
        {inbox.map((entry) => (
          <ActivityBlock
            key={entry.activity.id}
            entry={entry}
            isOpen={entry.activity.id === openId || (entry === next && opensItself(entry))}
            isNext={entry === next}
          />
        ))}
      </ul>
    </>
  )
}
