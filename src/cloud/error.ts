export type CloudErrorCode =
  | 'disabled'
  | 'offline'
  | 'unauthorized'
  | 'forbidden'
  | 'not_found'
  | 'conflict'
  | 'locked'
  | 'invalid'
  | 'bad_request'
  | 'role_conflict'
  | 'invalid_invite'
  | 'invalid_link'
  | 'confirm_email'
  | 'unavailable'
  | 'server'

/** The failure of a backend operation. Its text is found under "cloud.error." and the code. */
export class CloudError extends Error {
  override readonly name = 'CloudError'
  readonly code: CloudErrorCode
  /** How long the backend asks the user to wait. */
  readonly retryAfterSeconds: number | undefined

  constructor(code: CloudErrorCode, retryAfterSeconds?: number) {
    super(code)
    this.code = code
    this.retryAfterSeconds = retryAfterSeconds
  }
}

/** Whether a value is a failure of the backend, and the named one if one is named. */
export function isCloudError(value: unknown, code?: CloudErrorCode): value is CloudError {
  return value instanceof CloudError && (code === undefined || value.code === code)
}

/** The text that tells a failure; whatever is not the backend's own counts as one of the server. */
export function errorKeyOf(failure: unknown): `cloud.error.${CloudErrorCode}` {
  return `cloud.error.${isCloudError(failure) ? failure.code : 'server'}`
}
