import { Hono } from 'hono'
import type { Id, InAppNotificationData } from '~/api/records.ts'
import type { ServiceData } from './data.ts'
import { EventChannels } from './events.ts'
import { Faults } from './faults.ts'
import { later } from './later.ts'
import type { Surroundings } from './rest/handler.ts'
import { restRoutes } from './rest/routes.ts'
import { SignedAddresses } from './signedAddresses.ts'
import { storageRoutes, type FileStore } from './storage.ts'
import type { SignIn } from './views/viewer.ts'

export interface ApiOptions {
  data: ServiceData
  files: FileStore
  /** Who sends a request, by its `Authorization`. */
  findSignIn(authorization: string | undefined): SignIn | undefined
  endSignInsOf(userId: Id): void
  notify(workspaceId: Id, userId: Id, notification: InAppNotificationData): void
  /** Called whenever the data may have changed. */
  changed(): void
}

/** What the service answers over HTTP: the same on the server and inside a test's page. It needs nothing of Node. */
export function createApi({ data, files, findSignIn, endSignInsOf, notify, changed }: ApiOptions) {
  const faults = new Faults()
  const events = new EventChannels()
  const addresses = new SignedAddresses()
  const surroundings: Surroundings = {
    events,
    notify,
    endSignInsOf,
    signAddress: (path) => addresses.sign(path),
    later: (milliseconds, run) =>
      later(milliseconds, async () => {
        await run()
        changed()
      }),
  }
  const routes = new Hono()
    .route('/', storageRoutes({ data, files, findSignIn, changed }))
    .route('/', restRoutes({ data, faults, findSignIn, changed, surroundings }))
  return { routes, faults, events, addresses, later: surroundings.later }
}
