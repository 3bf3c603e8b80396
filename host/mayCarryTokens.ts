const isLoopback = (host: string) =>
  host === 'localhost' || host.endsWith('.localhost') || host === '[::1]' || /^127(\.\d+){3}$/.test(host)

/** Tokens travel encrypted, or not past this machine. */
export function mayCarryTokens(url: string | URL): boolean {
  const { protocol, hostname } = new URL(url)
  return ['https:', 'wss:'].includes(protocol) || (['http:', 'ws:'].includes(protocol) && isLoopback(hostname))
}
