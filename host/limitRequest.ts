const REQUEST_LIMIT_MS = 15_000

/** Ends a request with the signal, or when the service says nothing: what waits behind it may be a capture. */
export function limitRequest(signal?: AbortSignal, limitMs = REQUEST_LIMIT_MS): AbortSignal {
  const limit = AbortSignal.timeout(limitMs)
  if (!signal) return limit
  // `AbortSignal.any` would let the limit be collected as garbage before it is reached.
  const request = new AbortController()
  for (const cause of [signal, limit]) {
    if (cause.aborted) request.abort(cause.reason)
    cause.addEventListener('abort', () => request.abort(cause.reason), { once: true })
  }
  return request.signal
}
