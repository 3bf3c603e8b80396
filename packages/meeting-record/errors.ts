/** The names by which callers tell what stops a capture. */
export type CaptureErrorName =
  | 'AlreadyRunningError'
  | 'CaptureError'
  | 'InternalError'
  | 'PermissionError'
  | 'UnsupportedOsError'

const BY_BROWSER_ERROR: Record<string, CaptureErrorName> = {
  NotAllowedError: 'PermissionError',
  NotFoundError: 'CaptureError',
  NotReadableError: 'CaptureError',
  AbortError: 'CaptureError',
  NotSupportedError: 'UnsupportedOsError',
}

export function captureError(name: CaptureErrorName, message: string, options?: ErrorOptions): Error {
  return Object.assign(new Error(message, options), { name })
}

/** What the browser's refusal of an input means to callers. */
export const inputError = (refusal: string): Error =>
  captureError(BY_BROWSER_ERROR[refusal] ?? 'InternalError', `The audio could not be captured (${refusal})`)
