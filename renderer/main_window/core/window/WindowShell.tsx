import { createContext, useContext, useEffect, useEffectEvent, type ReactNode } from 'react'
import { Trans } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { Button } from '~/ui/button/Button.tsx'
import { ErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { WholePageContext } from '~/ui/state/StateParts.tsx'
import { sizes } from '~/ui/tokens.stylex'
import { AppHeader } from '../page/AppHeader.tsx'
import { TitledWindow } from './TitledWindow.tsx'

/** True in a window without a frame and a ground of its own, which stays out of sight until it has something to show. */
export const BareWindowContext = createContext(false)

/** The whole window while there is no workspace frame to show. */
function WindowShell({ children }: { children: ReactNode }) {
  if (useContext(BareWindowContext)) return null
  return (
    <TitledWindow style={styles.page}>
      <WholePageContext value>{children}</WholePageContext>
    </TitledWindow>
  )
}

/** True inside a frame that has the window's title bar; a frame says so around its outlet. */
export const FrameContext = createContext(false)

/** For views that show in the place of a page or of its frame: brings the page's header, or the window's title bar. */
export function InWindow({ children }: { children: ReactNode }) {
  if (!useContext(FrameContext)) return <WindowShell>{children}</WindowShell>
  return (
    <>
      <AppHeader />
      <WholePageContext value>{children}</WholePageContext>
    </>
  )
}

export function WindowLoadingState({ label }: { label: string }) {
  return (
    <WindowShell>
      <LoadingState label={label} fill />
    </WindowShell>
  )
}

const QUIET_RETRY_MS = 5_000

interface WindowErrorStateProps {
  title: string
  description: string
  onRetry(): void
}

/** A window that can't show anything yet. It goes on trying by itself: nobody should have to restart the client. */
export function WindowErrorState({ title, description, onRetry }: WindowErrorStateProps) {
  const retry = useEffectEvent(onRetry)
  useEffect(() => {
    const timer = setInterval(retry, QUIET_RETRY_MS)
    window.addEventListener('online', retry)
    return () => {
      clearInterval(timer)
      window.removeEventListener('online', retry)
    }
  }, [])
  return (
    <WindowShell>
      <ErrorState
        fill
        title={title}
        description={description}
        action={
          <Button variant="outline" onClick={onRetry}>
            <Trans>Try again</Trans>
          </Button>
        }
      />
    </WindowShell>
  )
}

const styles = stylex.create({
  // What fills it needs to know its height.
  page: { height: `calc(100dvh - ${sizes.headerHeight})` },
})
