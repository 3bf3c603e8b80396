import { createSecureServer, type Http2SecureServer } from 'node:http2'
import type { AddressInfo, Socket } from 'node:net'
import path from 'node:path'
import { serve, type HttpBindings } from '@hono/node-server'
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response'
import { Hono } from 'hono'
import { cors } from 'hono/cors'
import { createApi } from './api.ts'
import { authRoutes } from './auth/routes.ts'
import { Tokens } from './auth/tokens.ts'
import { openCertificate, type Certificate } from './certificate.ts'
import { connectRoutes } from './web/connectPages.ts'
import { CrashReports } from './crashReports.ts'
import type { ServiceData } from './data.ts'
import type { EventChannels } from './events.ts'
import type { Faults } from './faults.ts'
import { StoredFiles } from './files.ts'
import { webAppPage } from './web/hosts.ts'
import { downloadRoutes } from './downloads/routes.ts'
import { findMedia, mediaRoutes } from './media/routes.ts'
import { pictureRoutes } from './pictures.ts'
import { NotificationSockets } from './sockets/notifications.ts'
import { RecordingStreams } from './sockets/recordingStreams.ts'
import { acceptSockets } from './sockets/upgrade.ts'
import { openState } from './state.ts'
import { resumeTranscriptions } from './invented/transcription.ts'
import { updateRoutes } from './updateFeed.ts'
import { byId } from './views/viewer.ts'

/**
 * A stand-in for the hosted service, on loopback, with a demo workspace.
 *
 * - `data/` has the types of what is stored, area by area; `rows.ts` makes new ones of them.
 * - `views/` turns what is stored into what a user may see of it.
 * - `rest/` answers the operations from both; `demo/` is what a new service begins with.
 * - `invented/` makes up what the real service has AI and people for; `web/` has its pages in the browser.
 *
 * Tests use it like this:
 *
 *     const service = await startService()
 *     const client = clientOf(service, 'linh')                    // testing.ts: signed in without a browser
 *     service.data.tasks[0].title = 'Changed by the test'         // what the next answers hold
 *     service.tokens.lifetime = 2                                 // seconds, of the next access tokens
 *     service.faults.add('listTasks', { error: { status: 503, body }, times: 2 })
 *     const { arrived, release } = service.faults.hold('/oauth/token')
 *     service.faults.add('/storage', { close: true })             // any path, and everything below it
 *     service.faults.add('updateTask', { loseAnswer: true })      // served, but the page doesn't hear of it
 *     service.faults.add('createThreadMessage', { at: 'delta', close: true })   // within a stream; see faults.ts
 *     service.events.publish('file/doc-tone', { data })           // to whom an open stream listens; see events.ts
 *     service.faults.add('recordingStream', { hang: true })       // a socket's upgrade
 *     service.notifications.notify('senna', 'linh', { type: 'task_assigned', … })
 *     service.streams.orders = { closeAt: 96_000, ignorePings: true }
 *     service.streams.received(recordingId)                       // the audio as it arrived
 *     service.crashReports.received                               // those of the client, whole
 */
export interface Service {
  /** The API's address, which is also the issuer of its tokens. */
  url: string
  port: number
  certificate: Certificate
  data: ServiceData
  tokens: Tokens
  faults: Faults
  events: EventChannels
  notifications: NotificationSockets
  streams: RecordingStreams
  crashReports: CrashReports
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

function cutLine({ incoming }: HttpBindings): Response {
  incoming.socket.destroy()
  return RESPONSE_ALREADY_SENT
}

export async function startService(options: ServiceOptions = {}): Promise<Service> {
  const state = await openState(options.folder)
  const certificate = options.certificate ?? (await openCertificate(state.folder))
  const { data, save: changed } = state
  const tokens = new Tokens(state.tokens, changed)
  const findSignIn = (authorization: string | undefined) => {
    const token = tokens.find(authorization)
    const user = token && byId(data.users, token.user_id)
    return user && { user, passwordAt: token.password_at }
  }
  const notifications = new NotificationSockets(data, changed)
  const files = new StoredFiles(path.join(state.folder, 'uploads'))
  const api = createApi({
    data,
    files,
    findSignIn,
    endSignInsOf: (userId) => tokens.revokeAllOf(userId),
    notify: (...notification) => void notifications.notify(...notification),
    changed() {
      changed()
      notifications.dropFormerMembers()
    },
  })
  const { faults, events } = api
  const streams = new RecordingStreams(path.join(state.folder, 'audio'), api.later, changed)
  resumeTranscriptions({ data, later: api.later })

  const app = new Hono()
  app.use(
    cors({ origin: PAGE_ORIGINS, allowHeaders: ['Authorization', 'Content-Type'], allowMethods: METHODS, maxAge: 600 }),
  )
  app.use(faults.middleware)
  app.use((c, next) => {
    const other = webAppPage(new URL(c.req.url))
    return other ? Promise.resolve(c.html(other)) : next()
  })
  app.use('/media/*', (c, next) =>
    findSignIn(c.req.header('authorization')) ? next() : Promise.resolve(c.text('Sign in to see this.', 401)),
  )
  const mediaOf = findMedia({
    data,
    capturedFile: (id) => streams.fileOf(id),
    uploadedFile: (id) => files.pathOf(id),
  })
  const ownAddress = () => url
  const crashReports = new CrashReports()
  for (const routes of [
    crashReports.routes,
    authRoutes(ownAddress, data, tokens),
    connectRoutes({ data, changed }),
    updateRoutes(() => data.release),
    downloadRoutes({ data, mediaOf, findSignIn }),
    api.routes,
    mediaRoutes({ data, addresses: api.addresses, mediaOf }),
    pictureRoutes(),
  ]) {
    app.route('/', routes)
  }

  const server = await new Promise<Http2SecureServer>((resolve, reject) => {
    const starting = serve(
      {
        fetch: (request, env) => app.fetch(request, { ...env, cut: () => cutLine(env as HttpBindings) }),
        createServer: createSecureServer,
        // Sockets and Node's own clients stay on HTTP/1.1. Chromium opens as many streams as it is allowed to.
        serverOptions: { ...certificate, allowHTTP1: true, settings: { maxConcurrentStreams: 1000 } },
        hostname: '127.0.0.1',
        port: options.port ?? 0,
      },
      () => resolve(starting as Http2SecureServer),
    )
    starting.on('error', reject)
  })
  const connections = new Set<Socket>()
  server.on('connection', (socket: Socket) => {
    connections.add(socket)
    socket.on('close', () => connections.delete(socket))
  })
  const { port } = server.address() as AddressInfo
  const url = `https://localhost:${port}`
  const cutSockets = acceptSockets(server, {
    data,
    faults,
    userOf: (authorization) => findSignIn(authorization)?.user,
    endpoints: { notificationSocket: notifications, recordingStream: streams },
  })

  return {
    url,
    port,
    certificate,
    data,
    tokens,
    faults,
    events,
    notifications,
    streams,
    crashReports,
    async close() {
      const closed = new Promise((resolve) => server.close(resolve))
      cutSockets()
      for (const socket of connections) socket.destroy()
      await closed
      await state.close()
    },
  }
}
