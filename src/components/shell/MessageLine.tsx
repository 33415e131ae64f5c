import { joinClasses } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import type { ActionMessage } from '../../cloud'

/**
 * Tells how an action ended: failures at once, the rest when there is a pause. It stays where it is
 * while it is empty, as screen readers only follow what they know.
 */
export function MessageLine({ message }: { message: ActionMessage | undefined }) {
  const { t } = useTranslation()
  return (
    <p
      className={joinClasses('message-line', message && `rv-notice rv-notice--${message.kind}`)}
      role={message?.kind === 'error' ? 'alert' : 'status'}
      data-kind={message?.kind}
    >
      {message && t(message.key, message.values)}
    </p>
  )
}
