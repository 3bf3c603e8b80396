/*
 * Chooses what the window shows from the sign-in status and puts what the routed screens need into
 * contexts around them. `useAccountRestart` runs here, above that choice, so its memory and its
 * subscriptions outlast a sign-out and the next sign-in.
 */
import { useCallback, useEffect } from 'react'
import { useLingui } from '@lingui/react/macro'
import { Outlet, useRouter } from '@tanstack/react-router'
import { NuqsAdapter } from 'nuqs/adapters/tanstack-router'
import { UnsentDialogContext } from '~/ui/dialog/unsentDialog.ts'
import { TextAuthorContext } from '~/ui/field/useTextStore.ts'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { useDesktopApp } from '../desktop/contexts.ts'
import { keepPage } from '../navigation/keepPage.ts'
import { RestartAccountContext, useAccountRestart } from './accountRestart.ts'
import { useAuthStatus } from './context.tsx'
import { SignInScreen } from './SignInScreen.tsx'
import { UserMemoryContext } from './userMemory.ts'

/** The routed screens for whoever is signed in, the sign-in screen for anyone else. */
export function RootAuthGate() {
  const status = useAuthStatus()
  const { account, restartAccount, memory } = useAccountRestart()
  const app = useDesktopApp()
  const { history } = useRouter()
  const { t } = useLingui()
  const toasts = useToastManager()
  // Handed on only below the check for `memory`, which is why the assertion holds.
  const getTextAuthor = () => ({
    ...memory!.getTextAuthor(),
    tellReplaced: (text: string) => void toasts.add({ title: t`Somebody else wrote “${text}” here meanwhile` }),
  })
  const holdPage = useCallback(() => keepPage(history), [history])
  // In every status: a path that arrives while signed out is shown after the sign-in.
  useEffect(() => app.onNavigate((path) => history.push(path)), [app, history])

  // The memory comes once its opening has ended, even in failure. Until then not even the sign-in
  // screen is drawn.
  if (!memory) return null
  switch (status) {
    case 'loading':
      return null
    case 'signedOut':
      return <SignInScreen />
    // The key counts restarts: going from 0 to 1 unmounts all below the adapter, so no screen
    // keeps state of the earlier account.
    case 'signedIn':
      return (
        <RestartAccountContext value={restartAccount}>
          <UnsentDialogContext value={holdPage}>
            <UserMemoryContext value={memory}>
              <TextAuthorContext value={getTextAuthor}>
                <NuqsAdapter key={account}>
                  <Outlet />
                </NuqsAdapter>
              </TextAuthorContext>
            </UserMemoryContext>
          </UnsentDialogContext>
        </RestartAccountContext>
      )
    // A status added to the type without a case here fails the type check.
    default:
      return status satisfies never
  }
}
