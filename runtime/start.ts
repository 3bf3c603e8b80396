/** `node start.js <the application's script> …`, as `electron <script> …` would start it. */
import path from 'node:path'
import { pathToFileURL } from 'node:url'
import { announceReady } from './app.ts'
import { startBrowser } from './browser.ts'
import * as electron from './electron.ts'
import { isHeldByAnother } from './instanceLock.ts'
import { exit, quit } from './lifecycle.ts'
import { options } from './options.ts'
import { startPageServer } from './pageServer.ts'
import { answerQuestion } from './questions.ts'
import { takeOrders } from './parent.ts'

const QUIT_LIMIT = 5000

// The browser takes longest to start, so it does while the application loads. A second start hands over and quits.
if (!isHeldByAnother()) startBrowser(startPageServer())

const script = path.resolve(process.argv[2]!)
process.argv.splice(1, options.packaged ? 2 : 1)
Object.defineProperty(process, 'platform', { value: options.platform })
Object.assign(process.versions, { electron: '45.8.3' })
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) process.on(signal, quit)
takeOrders(electron, answerQuestion)
process.on('disconnect', () => {
  quit()
  // Nobody is left to answer what might hold it up.
  setTimeout(() => void exit(), QUIT_LIMIT)
})

await import(pathToFileURL(script).href)
announceReady()
