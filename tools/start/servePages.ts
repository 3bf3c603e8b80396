import { createServer as createProbe, type AddressInfo } from 'node:net'
import path from 'node:path'
import { findPagePackages } from './pagePackages.ts'
import { createServer, type InlineConfig, type ViteDevServer } from 'vite'

const root = path.resolve(import.meta.dirname, '../..')

/** The page has to be told the port before the server has one. */
function freePort(): Promise<number> {
  return new Promise((resolve, reject) => {
    const probe = createProbe().once('error', reject)
    probe.listen(0, '127.0.0.1', () => {
      const { port } = probe.address() as AddressInfo
      probe.close(() => resolve(port))
    })
  })
}

export interface PageServer {
  url: string
  vite: ViteDevServer
}

/** Serves the pages' sources, which then show every change at once. */
export async function servePages(config: InlineConfig = {}): Promise<PageServer> {
  const port = await freePort()
  const vite = await createServer({
    configFile: path.join(root, 'vite.config.ts'),
    logLevel: 'warn',
    clearScreen: false,
    html: { cspNonce: 'dev' },
    // All packages are known, so nobody needs to wait until the sources have been searched for more.
    optimizeDeps: { include: findPagePackages(), entries: [], holdUntilCrawlEnd: false },
    ...config,
    server: {
      host: '127.0.0.1',
      port,
      strictPort: true,
      hmr: { protocol: 'ws', host: '127.0.0.1', clientPort: port },
      warmup: { clientFiles: ['./index.tsx'] },
      ...config.server,
    },
  })
  await vite.listen()
  return { url: `http://127.0.0.1:${port}`, vite }
}
