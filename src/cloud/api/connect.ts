import type { CloudConfig } from '../config'
import type { CloudClient } from '../operations'
import { cloudSessionStore } from '../session'
import { createBackendClient } from '.'

/** The client of this device, with the session that it keeps. */
export function connectBackend(config: CloudConfig): CloudClient {
  return createBackendClient({
    config,
    store: cloudSessionStore,
    fetchImpl: (...request) => fetch(...request),
    now: Date.now,
  })
}
