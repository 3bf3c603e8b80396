/*
 * Turns a recorder's error into one translated sentence. `recorderErrorMessage` picks by the
 * error's type and hands a failure to `failedErrorMessage`, which tries ever less specific
 * explanations and ends at the raw message. The code sets are matched along the whole chain of
 * causes, the capture names against the outermost error alone.
 */
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import { isApiError } from '~/api/errors.ts'
import type { PermissionKind, RecorderError, SerializedError } from '~/bridge/index.ts'
import type { Translate } from '~/ui/format/format.ts'
import { errorMessage } from '../core/errors/errorMessage.ts'
import { connectionLostMessage } from './captureStatus.ts'

export const PERMISSION_MESSAGES: Record<PermissionKind, MessageDescriptor> = {
  microphone: msg`Allow Tavrin to use the microphone in your system settings.`,
  'system-audio': msg`Allow Tavrin to record system audio in your system settings.`,
}

/**
 * Admits undefined so that an error without a code or name can be looked up as it is, and simply
 * isn't found.
 */
type Names = ReadonlySet<string | number | undefined>

export const DISK_FULL_ERROR_CODES: Names = new Set(['ENOSPC', 'EDQUOT'])
export const NETWORK_ERROR_CODES: Names = new Set([
  'EAI_AGAIN',
  'ECONNREFUSED',
  'ECONNRESET',
  'EHOSTUNREACH',
  'ENETUNREACH',
  'ENOTFOUND',
  'ETIMEDOUT',
  'UND_ERR_CONNECT_TIMEOUT',
  'UND_ERR_SOCKET',
])
/** What the capture module names its errors. */
export const CAPTURE_DEVICE_ERROR_NAMES: Names = new Set([
  'AlreadyRunningError',
  'CaptureError',
  'InternalError',
  'PermissionError',
  'UnsupportedOsError',
])

/** The host wraps the system's errors. Those of the service have codes of their own, which mean other things. */
function hasCode(error: SerializedError | undefined, codes: Names): boolean {
  // An API error ends the walk at any depth: neither its code nor its causes are compared.
  if (!error || isApiError(error)) return false
  return codes.has(error.code) || hasCode('cause' in error ? error.cause : undefined, codes)
}

/**
 * The order decides: the disk is looked for in the whole chain first, so ETIMEDOUT caused by
 * ENOSPC still asks for disk space.
 */
function failedErrorMessage(t: Translate, error: SerializedError): string {
  if (isApiError(error)) return errorMessage(t, error)
  const name = 'name' in error ? error.name : undefined
  if (name === 'RecordingReconnectExhaustedError') return t(connectionLostMessage)
  if (hasCode(error, DISK_FULL_ERROR_CODES)) return t(msg`Free up disk space, then reopen Tavrin.`)
  if (hasCode(error, NETWORK_ERROR_CODES)) return t(msg`Check your internet connection, then start a new recording.`)
  if (CAPTURE_DEVICE_ERROR_NAMES.has(name)) return t(msg`Check your audio devices, then start a new recording.`)
  return error.message
}

/** Why the recorder couldn't do something, as the user reads it in every window. */
export function recorderErrorMessage(t: Translate, error: RecorderError): string {
  // Without a default, a new error type fails to compile under strict checks until it has a text.
  switch (error.type) {
    case 'permission':
      return t(PERMISSION_MESSAGES[error.permission])
    case 'saving':
      return t(msg`Try again once the recording has saved.`)
    case 'ended':
      return t(msg`This recording has already ended.`)
    case 'failed':
      return failedErrorMessage(t, error.error)
  }
}
