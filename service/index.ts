import { createServer, type Server } from 'node:https'
import type { AddressInfo } from 'node:net'
import path from 'node:path'
import { serve } from '@hono/node-server'
import { Hono } from 'hono'
import { cors } from 'hono/cors'
import { authRoutes } from './auth/routes.ts'
import { Tokens } from './auth/tokens.ts'
import { openCertificate, type Certificate } from './certificate.ts'
import type { ServiceData } from './data.ts'
import { Faults } from './faults.ts'
import { webAppPage } from './hosts.ts'
import { pictureRoutes } from './pictures.ts'
import { restRoutes } from './rest/routes.ts'
import { NotificationSockets } from './sockets/notifications.ts'
import { RecordingStreams } from './sockets/recordingStreams.ts'
import { acceptSockets } from './sockets/upgrade.ts'
import { openState } from './state.ts'
import { storageRoutes } from './storage.ts'
import { updateRoutes } from './updateFeed.ts'
import { byId } from './views/viewer.ts'

/**
 * A stand-in for the hosted service, on loopback, with a demo workspace. Tests use it like this:
 *
 *     const service = await startService()
 *     const client = clientOf(service, 'linh')                    // testing.ts: signed in without a browser
 *     service.data.tasks[0].title = 'Changed by the test'         // what the next answers hold
 *     service.tokens.lifetime = 2                                 // seconds, of the next access tokens
 *     service.faults.add('listTasks', { error: { status: 503, body }, times: 2 })
 *     const { arrived, release } = service.faults.hold('/oauth/token')
 *     service.faults.add('/storage', { close: true })             // any path, and everything below it
 *     service.faults.add('recordingStream', { hang: true })       // a socket's upgrade
 *     service.notifications.notify('senna', 'linh', { type: 'task_assigned', … })
 *     service.streams.orders = { closeAt: 96_000, ignorePings: true }
 *     service.streams.received(recordingId)                       // the audio as it arrived
 */
export interface Service {
  /** The API's address, which is also the issuer of its tokens. */
  url: string
  port: number
  certificate: Certificate
  data: ServiceData
  tokens: Tokens
  faults: Faults
  notifications: NotificationSockets
  streams: RecordingStreams
  close(): Promise<void>
}

export interface ServiceOptions {
  /** 0 (the default) takes a free port. */
  port?: number
  certificate?: Certificate
  /** Where data and sign-ins outlive the service; they go with it when absent. */
  folder?: string
}

/** The pages' origin, and the one under which the runtime's stand-in serves them. */
const PAGE_ORIGINS = ['app://tavrin', 'https://tavrin']
const METHODS = ['GET', 'POST', 'PUT', 'PATCH', 'DELETE']

export async function startService(options: ServiceOptions = {}): Promise<Service> {
  const state = await openState(options.folder)
  const certificate = options.certificate ?? (await openCertificate(state.folder))
  const { data, save: changed } = state
  const faults = new Faults()
  const tokens = new Tokens(state.tokens, changed)
  const userOf = (authorization: string | undefined) => byId(data.users, tokens.userOf(authorization) ?? null)
  const notifications = new NotificationSockets(data, changed)
  const streams = new RecordingStreams(path.join(state.folder, 'audio'), changed)

  const app = new Hono()
  app.use(
    cors({ origin: PAGE_ORIGINS, allowHeaders: ['Authorization', 'Content-Type'], allowMethods: METHODS, maxAge: 600 }),
  )
  app.use(async (c, next) => {
    const failed = await faults.answer(c, c.req.path)
    if (failed) return failed
    const other = webAppPage(new URL(c.req.url))
    return other ? c.html(other) : next()
  })
  app.use('/media/*', (c, next) =>
    userOf(c.req.header('authorization')) ? next() : Promise.resolve(c.text('Sign in to see this.', 401)),
  )
  app
    .route(
      '/',
      authRoutes(() => url, data, tokens),
    )
    .route('/', storageRoutes({ data, folder: path.join(state.folder, 'uploads'), changed }))
    .route('/', pictureRoutes())
    .route(
      '/',
      updateRoutes(() => data.release),
    )
    .route('/', restRoutes({ data, faults, userOf, changed }))

  const server = await new Promise<Server>((resolve, reject) => {
    const starting = serve(
      { fetch: app.fetch, createServer, serverOptions: certificate, hostname: '127.0.0.1', port: options.port ?? 0 },
      () => resolve(starting as Server),
    )
    starting.on('error', reject)
  })
  const { port } = server.address() as AddressInfo
  const url = `https://localhost:${port}`
  const cutSockets = acceptSockets(server, {
    data,
    faults,
    userOf,
    endpoints: { notificationSocket: notifications, recordingStream: streams },
  })

  return {
    url,
    port,
    certificate,
    data,
    tokens,
    faults,
    notifications,
    streams,
    async close() {
      const closed = new Promise((resolve) => server.close(resolve))
      cutSockets()
      server.closeAllConnections()
      await closed
      await state.close()
    },
  }
}
