import { createServer, type Server } from 'node:https'
import type { AddressInfo } from 'node:net'
import { serve } from '@hono/node-server'
import { Hono } from 'hono'
import { authRoutes } from './auth/routes.ts'
import { Tokens } from './auth/tokens.ts'
import { createCertificate, type Certificate } from './certificate.ts'
import type { ServiceData } from './data.ts'
import { Faults } from './faults.ts'
import { webAppPage } from './hosts.ts'
import { restRoutes } from './rest/routes.ts'
import { openState } from './state.ts'

export interface ServiceOptions {
  /** 0 (the default) takes a free port. */
  port?: number
  certificate?: Certificate
  /** Where data and sign-ins outlive the service; in memory alone when absent. */
  folder?: string
}

export interface Service {
  /** The API's address, which is also the issuer of its tokens. */
  url: string
  port: number
  certificate: Certificate
  data: ServiceData
  tokens: Tokens
  faults: Faults
  close(): Promise<void>
}

export async function startService(options: ServiceOptions = {}): Promise<Service> {
  const certificate = options.certificate ?? (await createCertificate())
  const state = await openState(options.folder)
  const { data } = state
  const faults = new Faults()
  const tokens = new Tokens(state.tokens, state.save)

  const app = new Hono()
  app.use(async (c, next) => {
    const failed = await faults.meet(c, c.req.path)
    if (failed) return failed
    const other = webAppPage(new URL(c.req.url))
    return other ? c.html(other) : next()
  })
  app.route(
    '/',
    authRoutes(() => url, { users: data.users, password: data.password }, tokens),
  )
  app.route(
    '/',
    restRoutes({ data, faults, userOf: (authorization) => tokens.userOf(authorization), changed: state.save }),
  )

  const server = await new Promise<Server>((resolve, reject) => {
    const starting = serve(
      {
        fetch: app.fetch,
        createServer,
        serverOptions: certificate,
        hostname: '127.0.0.1',
        port: options.port ?? 0,
      },
      () => resolve(starting as Server),
    )
    starting.on('error', reject)
  })
  const { port } = server.address() as AddressInfo
  const url = `https://localhost:${port}`

  return {
    url,
    port,
    certificate,
    data,
    tokens,
    faults,
    async close() {
      const closed = new Promise((resolve) => server.close(resolve))
      server.closeAllConnections()
      await closed
      await state.close()
    },
  }
}
