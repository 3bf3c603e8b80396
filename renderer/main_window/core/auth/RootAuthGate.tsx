import { useEffect } from 'react'
import { Outlet, useRouter } from '@tanstack/react-router'
import { NuqsAdapter } from 'nuqs/adapters/tanstack-router'
import { useDesktopApp } from '../desktop/contexts.ts'
import { RestartAccountContext, useAccountRestart } from './accountRestart.ts'
import { useAuthStatus } from './context.tsx'
import { SignInScreen } from './SignInScreen.tsx'

/** The routed screens for whoever is signed in, the sign-in screen for anyone else. */
export function RootAuthGate() {
  const status = useAuthStatus()
  const { account, restartAccount } = useAccountRestart()
  const app = useDesktopApp()
  const { history } = useRouter()
  // In every status: a path that arrives while signed out is shown after the sign-in.
  useEffect(() => app.onNavigate((path) => history.push(path)), [app, history])

  switch (status) {
    case 'loading':
      return null
    case 'signedOut':
      return <SignInScreen />
    case 'signedIn':
      return (
        <RestartAccountContext value={restartAccount}>
          <NuqsAdapter key={account}>
            <Outlet />
          </NuqsAdapter>
        </RestartAccountContext>
      )
    default:
      return status satisfies never
  }
}
