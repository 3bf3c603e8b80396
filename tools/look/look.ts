import { once } from 'node:events'
import { rmSync } from 'node:fs'
import { mkdir, mkdtemp } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { createLogger, type Logger } from 'vite'
import { startService } from '~/service/index.ts'
import { readCertificate } from '../certificate.ts'
import { copyBuild, listBuild } from '../copyBuild.ts'
import { settingDefinesFor } from '../settings.ts'
import { buildClient } from '../start/buildClient.ts'
import { servePages } from '../start/servePages.ts'
import { lookPages } from './lookPages.ts'
import { connectTo, openTestClient, signInBeforehand, tellHost } from './openTestClient.ts'
import { HELP, readOptions, type LookOptions } from './options.ts'
import { takePictures } from './takePictures.ts'

/** A busy machine takes its time. */
const CLOSE_LIMIT = 10_000

/** Tells which file is broken and where, once, without the way through the compiler. */
function quietLogger(): Logger {
  const logger = createLogger('warn')
  const told = new Set<string>()
  const tell = (message: string) => {
    const text = message.replace(/\n\s+at .*/g, '')
    if (!told.has(text)) console.error(text)
    told.add(text)
  }
  return { ...logger, warn: tell, warnOnce: tell, error: tell }
}

async function buildHost(folder: string, build: string, port: number): Promise<void> {
  await buildClient({ folder, servedPages: true })
  copyBuild(listBuild(folder, ['host']), folder, build, port)
}

/** Everything of a run lies in a folder of its own, and ends with it. */
async function look(options: LookOptions): Promise<boolean> {
  const folder = await mkdtemp(path.join(tmpdir(), 'tavrin-look-'))
  let closing = false
  const endings: (() => unknown)[] = []
  // At the very last: a run that is stopped while it starts goes on writing until then.
  process.once('exit', () => rmSync(folder, { recursive: true, force: true, maxRetries: 20 }))
  const endAll = async () => {
    for (const ending of endings.toReversed()) await ending()
  }
  let ended: Promise<void> | undefined
  const end = () => (ended ??= endAll())
  for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => void end().then(() => process.exit(1)))
  try {
    const { certificate, files } = await readCertificate(path.join(folder, 'certificate'))
    const service = await startService({ certificate })
    endings.push(() => service.close())
    const userData = path.join(folder, 'client')
    const build = path.join(folder, 'build')
    const [pages] = await Promise.all([
      servePages({
        define: settingDefinesFor(service.port),
        plugins: [lookPages],
        customLogger: quietLogger(),
        // The sources are read once: nobody is to see a change halfway through.
        server: { watch: null, headers: { 'Cache-Control': 'max-age=3600' } },
      }),
      buildHost(path.join(folder, 'host'), build, service.port),
      options.user !== 'none' && signInBeforehand(service, userData, options.user),
    ])
    endings.push(() => pages.vite.close())

    const client = openTestClient({ build, userData, certificate: files, pages: pages.url })
    client.once('exit', () => {
      if (!closing) throw new Error('The client has ended by itself.')
    })
    endings.push(async () => {
      closing = true
      const exited = once(client, 'exit')
      // Nothing is to be saved, and the kit wouldn't answer.
      tellHost(client, '({ app }) => app.exit()')
      const limit = setTimeout(() => client.kill('SIGKILL'), CLOSE_LIMIT)
      await exited
      clearTimeout(limit)
    })
    const out = path.resolve(options.out ?? path.join(tmpdir(), 'look'))
    await mkdir(out, { recursive: true })
    // Pages themselves may go to routes alone, and the kit is none.
    const open = (url: string) =>
      tellHost(client, '({ BrowserWindow }, url) => BrowserWindow.getAllWindows()[0].loadURL(url)', url)
    return await takePictures(await connectTo(client, userData), open, options, out)
  } finally {
    await end()
  }
}

try {
  const options = readOptions(process.argv.slice(2))
  if (!options) console.log(HELP)
  else if (!(await look(options))) process.exitCode = 1
} catch (error) {
  console.error(error instanceof Error ? error.message : error)
  process.exitCode = 1
}
process.exit()
