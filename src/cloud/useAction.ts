import { useCallback, useState } from 'react'
import type { TextMessage } from '../i18n'
import { useKeptFocus } from '../platform'
import { errorKeyOf, isCloudError } from './error'
import { useCloudSync } from './sync'

export interface ActionMessage extends TextMessage {
  kind: 'ok' | 'error'
}

/** Runs a user's action with a busy flag, and turns its outcome into a message. */
export function useAction() {
  const [message, setMessage] = useState<ActionMessage>()
  const [busy, setBusy] = useState(false)
  useKeptFocus(busy)

  const run = useCallback(
    async <Result>(action: () => Promise<Result>, success?: ActionMessage) => {
      setBusy(true)
      setMessage(undefined)
      try {
        const result = await action()
        if (success) setMessage(success)
        return result
      } catch (failure) {
        setMessage({ key: errorKeyOf(failure), kind: 'error' })
        // The backend may have forgotten the sign-in: then the user has to be able to sign in
        // again.
        if (isCloudError(failure, 'unauthorized')) void useCloudSync.getState().checkSession()
        return undefined
      } finally {
        setBusy(false)
      }
    },
    [],
  )

  return { message, busy, run, setMessage }
}
