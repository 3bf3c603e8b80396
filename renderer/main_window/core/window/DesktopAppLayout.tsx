/*
 * Lays out a full-height window with the title bar on top and the given content in the remaining
 * space. While it is mounted, it listens on the window for the keys that move focus between
 * regions, enter lists and scroll. `FrameContext` is true for the content, so views such as
 * `InWindow` don't draw a second title bar.
 */
import { useEffect, type ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { AppLayout } from '~/ui/app-layout/AppLayout.tsx'
import { focusNextRegion } from '~/ui/app-layout/regions.ts'
import { enterList } from '~/ui/focus/enterList.ts'
import { scrollByKey } from '~/ui/focus/scrollByKey.ts'
import { FrameContext } from './WindowShell.tsx'
import { WindowTitleBar } from './WindowTitleBar.tsx'

export interface DesktopAppLayoutProps {
  /** Stands after the title bar's own buttons. */
  titleBar?: ReactNode
  children: ReactNode
}

/** The whole window with a layout of its own under the title bar. */
export function DesktopAppLayout({ titleBar, children }: DesktopAppLayoutProps) {
  useEffect(() => {
    // One signal is shared by the three listeners, so a single abort on unmount removes them
    // together.
    const listening = new AbortController()
    for (const handle of [focusNextRegion, enterList, scrollByKey]) {
      window.addEventListener('keydown', handle, { signal: listening.signal })
    }
    return () => listening.abort()
  }, [])
  return (
    <div {...stylex.props(styles.window)}>
      <WindowTitleBar leading={titleBar} />
      <AppLayout style={styles.layout}>
        <FrameContext value>{children}</FrameContext>
      </AppLayout>
    </div>
  )
}

const styles = stylex.create({
  window: { display: 'flex', flexDirection: 'column', height: '100dvh' },
  layout: { flexGrow: 1, flexShrink: 1, flexBasis: 0, minHeight: 0, height: 'auto' },
})
