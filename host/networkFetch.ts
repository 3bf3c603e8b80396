import { net } from 'electron'

/** The runtime's own network stack, which knows the system's proxies and certificates. */
export const networkFetch: typeof fetch = (input, init) => net.fetch(input instanceof URL ? input.href : input, init)
