import { readFileSync } from 'node:fs'
import { shortcuts } from './menu.ts'
import { options } from './options.ts'
import type { PageSettings } from './page.ts'
import { questionUrl } from './pageServer.ts'

/** The page's half of the runtime, built beside the host's. */
const readPageHalf = () => readFileSync(new URL('./electron-page.cjs', import.meta.url), 'utf8')

/**
 * What runs in each of the application's pages before their own scripts: the page's half of the runtime, then the
 * application's bridge script with that half as its `electron`.
 */
export function bridgeScript(secret: string, preload: string | undefined, origin: string): string {
  const settings = JSON.stringify({
    secret,
    questionUrl: questionUrl(secret),
    headless: options.headless,
    shortcuts: shortcuts(),
    commandKey: options.platform === 'darwin' ? 'meta' : 'ctrl',
  } satisfies PageSettings)
  const process = JSON.stringify({ platform: options.platform, type: 'renderer', versions: {}, env: {} })
  return `if (window === top && location.origin === '${origin}') {
    const process = ${process}
    const load = (run) => { const module = { exports: {} }; run(module, module.exports); return module.exports }
    const electron = load((module, exports) => { ${readPageHalf()}
    }).connect(${settings})
    const require = () => electron
    load((module, exports) => { ${preload ? readFileSync(preload, 'utf8') : ''}
    })
    electron.ready()
  }`
}
