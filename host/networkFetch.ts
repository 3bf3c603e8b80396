import { net } from 'electron'

/**
 * The runtime's own network stack, which knows the system's proxies and certificates. It would take a request's token
 * along to wherever the request is redirected, so none is.
 */
export const networkFetch: typeof fetch = (input, init) =>
  net.fetch(input instanceof URL ? input.href : input, { redirect: 'error', ...init })
