import { useState, type ReactNode } from 'react'
import { createRootRoute, createRouter, RouterContextProvider } from '@tanstack/react-router'
import type { ApiClient } from '~/api/index.ts'
import { SessionContext } from '../session/session.ts'
import { createFakeDesktop } from './fakeDesktop.ts'
import { session, user, workspace } from './records.ts'
import { TestProviders } from './TestProviders.tsx'

/** What a piece of a workspace's screens needs around it: Linh is signed in at Senna, as in the demo data. */
export function WorkspaceProviders({ client, children }: { client: ApiClient; children: ReactNode }) {
  const [host] = useState(createFakeDesktop)
  const [router] = useState(() => createRouter({ routeTree: createRootRoute() }))
  const [current] = useState(() => ({ session: session(user('linh'), { ...workspace('senna'), id: 'senna' }) }))
  return (
    <TestProviders host={host} client={client}>
      <RouterContextProvider router={router}>
        <SessionContext value={current}>{children}</SessionContext>
      </RouterContextProvider>
    </TestProviders>
  )
}
