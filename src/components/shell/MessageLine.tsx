import { joinClasses } from '@tuvo/ui'
import { useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { ActionMessage } from '../../cloud'
import type { TextKey } from '../../i18n'

const AFLOAT_MS = 8000

interface MessageLineProps {
  message: ActionMessage | undefined
  /** What to do next, if the message doesn't say it. */
  advice?: TextKey | undefined
  /**
   * Whether it floats over the lower end of the screen for a while, instead of making the screen
   * scroll.
   */
  isAfloat?: boolean
}

/**
 * Tells how an action ended. Screen readers say a failure at once, anything else when they pause.
 * The line is there even when it is empty, as they only notice changes of what was there before.
 */
export function MessageLine({ message: latest, advice, isAfloat }: MessageLineProps) {
  const { t } = useTranslation()
  const line = useRef<HTMLParagraphElement>(null)
  const [read, setRead] = useState<ActionMessage>()
  const message = latest === read ? undefined : latest
  useEffect(() => {
    if (!latest || !isAfloat) return undefined
    const timer = setTimeout(() => setRead(latest), AFLOAT_MS)
    return () => clearTimeout(timer)
  }, [latest, isAfloat])
  useEffect(() => {
    if (message) line.current?.scrollIntoView({ block: 'nearest' })
  }, [message])
  // Where the browser translates the page, a text can only change if it is alone in its element.
  const text = message && [t(message.key, message.values), advice && t(advice)]
  return (
    <p
      ref={line}
      className={joinClasses(
        'message-line',
        message && `rv-notice rv-notice--${message.kind}`,
        isAfloat && 'is-afloat',
      )}
      role={message?.kind === 'error' ? 'alert' : 'status'}
      data-kind={message?.kind}
    >
      {text?.filter(Boolean).join(' ')}
    </p>
  )
}
