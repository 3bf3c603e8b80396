import { spawn, type ChildProcess } from 'node:child_process'
import path from 'node:path'
import { findBrowser } from './findBrowser.ts'
import { options, systemFolder } from './options.ts'
import { START_PAGE } from './pageOrigin.ts'
import { screenSize } from './screen.ts'

/** Everything that Chromium does on its own account costs time at start and is none of the application's business. */
const QUIET = [
  '--no-first-run',
  '--no-default-browser-check',
  '--hide-crash-restore-bubble',
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-component-extensions-with-background-pages',
  '--disable-default-apps',
  '--disable-extensions',
  '--disable-sync',
  '--disable-search-engine-choice-screen',
  '--disable-features=Translate,MediaRouter,OptimizationHints,AutofillServerCommunication',
  '--password-store=basic',
  '--use-mock-keychain',
]

/** Windows of the application are always in use, even while another one covers them. */
const AWAKE = [
  '--disable-background-timer-throttling',
  '--disable-backgrounding-occluded-windows',
  '--disable-renderer-backgrounding',
]

/** Pages may play sound before anyone has pressed anything, as Electron lets them. */
const PLAYING = ['--autoplay-policy=no-user-gesture-required']

export interface PageServer {
  port: number
  /** The Base64 SHA-256 of the certificate's public key. */
  certificateHash: string
  /** Lets the first page have its answer, for which Chromium asks before the page could take in its bridge. */
  begin(): void
}

export const profile = path.join(systemFolder, 'Browser')

/** Starts the installed Chromium, with a pipe to command it by. */
export function startChromium({ port, certificateHash }: PageServer): ChildProcess {
  const executable = findBrowser()
  if (!executable) throw new Error('No Chromium was found. Install one, or name it in CHROMIUM_PATH.')
  const args = [
    '--remote-debugging-pipe',
    ...(options.test ? ['--remote-debugging-port=0'] : []),
    `--user-data-dir=${profile}`,
    `--host-resolver-rules=MAP tavrin:443 127.0.0.1:${port}`,
    `--ignore-certificate-errors-spki-list=${certificateHash}`,
    // Chromium's sandbox refuses to run for root, as in containers. `--test-type` keeps its warnings out of the windows.
    ...(process.getuid?.() === 0 ? ['--no-sandbox'] : []),
    '--test-type',
    ...QUIET,
    ...AWAKE,
    ...PLAYING,
    ...(options.headless ? ['--headless', `--screen-info={${screenSize.width}x${screenSize.height}}`] : []),
    ...(options.proxy ? [`--proxy-server=${options.proxy}`, '--proxy-bypass-list=<-loopback>;127.0.0.1;tavrin'] : []),
    ...options.browserArguments,
    `--app=${START_PAGE}`,
  ]
  return spawn(executable, args, {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'],
    // Ctrl+C in a terminal reaches the host alone, which then closes the browser in good order.
    detached: true,
  })
}
