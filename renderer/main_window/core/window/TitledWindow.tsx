/*
 * Puts the title bar above a `main` element that grows to fill the window and takes the caller's
 * extra style. Its `tabIndex` of -1 lets code move focus to the page while the Tab key passes it
 * by.
 */
import type { ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { Style } from '~/ui/scales.ts'
import { colors } from '~/ui/tokens.stylex'
import { WindowTitleBar } from './WindowTitleBar.tsx'

/** A window without the workspace's frame: its title bar, and a page below. */
export const TitledWindow = ({ style, children }: { style?: Style; children: ReactNode }) => (
  <div {...stylex.props(styles.window)}>
    <WindowTitleBar />
    <main tabIndex={-1} {...stylex.props(styles.page, style)}>
      {children}
    </main>
  </div>
)

const styles = stylex.create({
  window: {
    position: 'relative',
    display: 'flex',
    flexDirection: 'column',
    minHeight: '100dvh',
    backgroundColor: colors.bgBase,
  },
  page: { display: 'flex', flexDirection: 'column', flexGrow: 1, outline: 'none' },
})
