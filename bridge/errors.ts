import type { ApiError } from '~/api/errors.ts'

/** An error as it crosses the bridge: the service's own record unchanged, anything else by its parts. */
export type SerializedError = ApiError | ErrorRecord

export interface ErrorRecord {
  name: string
  message: string
  code?: string | number
  stack?: string
  cause?: SerializedError
}

export type IpcResult<Value = unknown> = { type: 'ok'; value?: Value } | { type: 'error'; error: SerializedError }
