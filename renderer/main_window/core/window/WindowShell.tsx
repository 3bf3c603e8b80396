import { createContext, useContext, type ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { Column } from '~/ui/layout/Column.tsx'
import { ErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { colors } from '~/ui/tokens.stylex'
import { AppHeader } from '../page/AppHeader.tsx'
import { WindowTitleBar } from './WindowTitleBar.tsx'

/** The whole window while there is no workspace frame to show. */
function WindowShell({ children }: { children: ReactNode }) {
  return (
    <main {...stylex.props(styles.window)}>
      <WindowTitleBar />
      <Column fill="vertical">{children}</Column>
    </main>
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
      {children}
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

export function WindowErrorState({ title, description }: { title: string; description: string }) {
  return (
    <WindowShell>
      <ErrorState title={title} description={description} fill />
    </WindowShell>
  )
}

const styles = stylex.create({
  window: { display: 'flex', flexDirection: 'column', height: '100dvh', backgroundColor: colors.bgBase },
})
