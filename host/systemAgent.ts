import tls from 'node:tls'
import { session } from 'electron'
import { ProxyAgent } from 'proxy-agent'
import { Logger } from '~/bridge/logger.ts'

const logger = new Logger('network')

/** The runtime's names for the kinds of proxies. The last one finds the address of the service itself. */
const SCHEMES: Record<string, string> = {
  PROXY: 'http',
  HTTP: 'http',
  HTTPS: 'https',
  SOCKS: 'socks4',
  SOCKS4: 'socks4',
  SOCKS5: 'socks5h',
}

/** Takes the first way of a list such as `PROXY proxy.example:8080; DIRECT`. Nothing stands for the direct one. */
export function proxyAddress(ways: string): string {
  const [kind = '', host] = ways.split(';')[0]!.trim().split(/\s+/)
  const scheme = SCHEMES[kind.toUpperCase()]
  return scheme && host ? `${scheme}://${host}` : ''
}

type Certificates = (kind: 'default' | 'system') => string[]
/** Newer than the Node that runs the tests. */
interface NewerTls {
  getCACertificates?: Certificates
  setDefaultCACertificates?(certificates: string[]): void
}

let trustsSystem = false

/** What an administrator has added to the system's certificates, for whoever inspects a company's connections. */
function trustSystem(): void {
  if (trustsSystem) return
  trustsSystem = true
  const { getCACertificates, setDefaultCACertificates } = tls as NewerTls
  if (!getCACertificates || !setDefaultCACertificates) return
  try {
    setDefaultCACertificates([...new Set([...getCACertificates('default'), ...getCACertificates('system')])])
  } catch (error) {
    logger.error(error, 'The system’s certificates could not be read')
  }
}

/**
 * For connections that the runtime's own network stack can't make: sockets with a token, and uploads of a known length.
 * Node knows neither the system's proxies nor its certificates.
 */
export const systemAgent = new ProxyAgent({
  // Else a service that refuses a file early closes the line, which then fails before the refusal has been read.
  keepAlive: true,
  async getProxyForUrl(url) {
    trustSystem()
    return proxyAddress(await session.defaultSession.resolveProxy(url))
  },
})
