/**
 * Sends one body by XMLHttpRequest and turns the request's events into callbacks. Listeners are
 * attached before the request is opened and sent, and the request is returned so that the caller
 * can abort it. Each failure arrives as an error whose code tells a refusal, a lost connection and
 * an abort apart.
 */
export type UploadErrorCode = 'upload_http_error' | 'upload_network_error' | 'upload_aborted'

export class UploadError extends Error {
  override readonly name = 'UploadError'
  readonly code: UploadErrorCode
  /** The HTTP status with which the file was refused. */
  readonly status?: number

  constructor(code: UploadErrorCode, message: string, status?: number) {
    super(message)
    this.code = code
    this.status = status
  }
}

export interface XhrUploadOptions {
  method: string
  headers: Record<string, string>
  onProgress?: (progress: { loaded: number; total: number }) => void
  onCompleted?: () => void
  onError?: (error: UploadError) => void
}

/** Sends a body to an address outside the API and tells how far it is, which `fetch` can't. */
export function uploadWithXhr(url: string, body: XMLHttpRequestBodyInit, options: XhrUploadOptions): XMLHttpRequest {
  const { method, headers, onProgress, onCompleted, onError } = options
  const request = new XMLHttpRequest()
  request.upload.addEventListener('progress', ({ lengthComputable, loaded, total }) => {
    // Without a known length there is no total to measure against, so such events are dropped.
    if (lengthComputable) onProgress?.({ loaded, total })
  })
  request.addEventListener('load', () => {
    const { status } = request
    // 'load' fires for every complete answer, a 403 too, so the status has to decide.
    if (status >= 200 && status < 300) onCompleted?.()
    else onError?.(new UploadError('upload_http_error', `Upload failed with status ${status}`, status))
  })
  request.addEventListener('error', () => onError?.(new UploadError('upload_network_error', "Couldn't upload file")))
  request.addEventListener('abort', () => onError?.(new UploadError('upload_aborted', 'Upload was aborted')))
  request.open(method, url)
  // Headers can be set only between open and send; at any other time the request throws.
  for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value)
  request.send(body)
  return request
}
