import { once } from 'node:events'
import { existsSync } from 'node:fs'
import { readFile, writeFile } from 'node:fs/promises'
import { get } from 'node:https'
import path from 'node:path'
import type { Report } from '~/runtime/parent.ts'
import { startService, type Service } from '~/service/index.ts'
import type { Certificate } from '~/service/certificate.ts'
import { buildFolder } from '../buildFolder.ts'
import { readCertificate } from '../certificate.ts'
import { LOCAL_SERVICE_PORT } from '../settings.ts'
import { buildClient } from './buildClient.ts'
import { electronBinary } from './electronBinary.ts'
import { openClient } from './openClient.ts'
import { servePages } from './servePages.ts'
import { userFolder } from './userFolder.ts'

/** How long the client may take to close before it is ended. */
const CLOSE_LIMIT = 3000

/** Even a slow machine has drawn something by then. */
const DRAW_LIMIT = 30_000

const root = path.resolve(import.meta.dirname, '../..')
const say = (text: string) => console.log(`> ${text}`)

/** Nothing when an earlier `npm start` is still running: its service serves this one too. */
async function openService(folder: string, certificate: Certificate): Promise<Service | undefined> {
  try {
    return await startService({ port: LOCAL_SERVICE_PORT, certificate, folder })
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== 'EADDRINUSE') throw error
    if (await isAnswering(certificate)) return undefined
    throw new Error(`Port ${LOCAL_SERVICE_PORT}, on which the local service listens, is in use by another program.`)
  }
}

/** Clones share the data and the port, so only one can run at a time. */
async function claimData(folder: string, isFirst: boolean): Promise<void> {
  const file = path.join(folder, 'running')
  if (isFirst) return writeFile(file, root)
  const running = await readFile(file, 'utf8').catch(() => root)
  if (running !== root) throw new Error(`Tavrin is open already, from ${running}. Stop it before you start this one.`)
}

/** Whether the service on the port is one with this certificate. */
const isAnswering = ({ cert }: Certificate) =>
  new Promise<boolean>((resolve) => {
    const request = get({ host: 'localhost', port: LOCAL_SERVICE_PORT, ca: cert }, (response) => {
      response.resume()
      resolve(true)
    })
    request.on('error', () => resolve(false))
  })

/** Runs until the client quits or Ctrl+C is pressed, and answers with the exit code. */
export async function start(args: string[]): Promise<number> {
  const hasDisplay = process.platform !== 'linux' || Boolean(process.env.DISPLAY || process.env.WAYLAND_DISPLAY)
  const folder = userFolder()
  const { certificate, files } = await readCertificate(path.join(folder, 'certificate'))
  const service = await openService(path.join(folder, 'service'), certificate)
  await claimData(folder, service !== undefined)
  const electron = electronBinary(hasDisplay)
  if (!service && !existsSync(path.join(buildFolder, 'host/main.js'))) {
    say('Tavrin is being built by an earlier start, and opens soon.')
    return 0
  }

  if (service) say('Starting the client')
  // A further start only hands over to the running client, whose files stay as they are.
  const pages = service && (await servePages())
  if (service) await buildClient({ forElectron: Boolean(electron), servedPages: true })

  const runtime = { userData: path.join(folder, 'client'), headless: !hasDisplay }
  let announced = false
  const env = { TAVRIN_PAGES: pages?.url }
  const client = openClient({ build: buildFolder, certificate: files, electron, runtime, args, env })
  const drawing = setTimeout(() => {
    say('The window is still empty. If it stays so, press Ctrl+C and start again.')
  }, DRAW_LIMIT)
  client.on('message', (report: Report) => {
    if (report.type !== 'drawn' || announced) return
    announced = true
    clearTimeout(drawing)
    say(`Tavrin is open${hasDisplay ? '' : ', without a display'}. Press Ctrl+C to stop it.`)
  })

  const stop = () => {
    client.kill('SIGTERM')
    setTimeout(() => client.kill('SIGKILL'), CLOSE_LIMIT).unref()
  }
  process.once('SIGINT', stop).once('SIGTERM', stop)
  const [code] = (await once(client, 'exit')) as [number | null]
  clearTimeout(drawing)
  await pages?.vite.close()
  await service?.close()
  if (!service && !announced) say('Tavrin is open already: its window has come forward.')
  return code ?? 0
}
